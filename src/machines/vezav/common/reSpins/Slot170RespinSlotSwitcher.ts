import type { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { RespinSlotSwitcherBase } from '../../../framework/components/switchers/RespinSlotSwitcherBase';

/** A machine may add to the animation with which a mode comes into sight. */
export class Slot170RespinSlotSwitcher extends RespinSlotSwitcherBase {
  override getSwitchAction(mode: number) {
    return this.modifySwitchAction(super.getSwitchAction(mode), mode);
  }

  protected modifySwitchAction(action: AbstractIntervalAction, _mode: number): AbstractIntervalAction {
    return action;
  }
}
