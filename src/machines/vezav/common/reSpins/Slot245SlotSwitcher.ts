import type { SlotModeDescriptor } from '../../../framework/components/engines/multiEnginePieces';
import { SlotObjectsActivationController } from '../../../framework/reels/modes/activationControllers';
import { SlotSwitcherBase } from '../../../framework/reels/modes/slotSwitchers';

/** Each mode has its own engines and scene objects, which it posts into their active or inactive state. */
export class Slot245SlotSwitcher extends SlotSwitcherBase {
  constructor(private readonly modeInfos: readonly SlotModeDescriptor[]) {
    super();
  }

  initialize() {
    for (const { modeId, engines, scenes, activeState, inactiveState } of this.modeInfos)
      this.activationControllers.push(
        new SlotObjectsActivationController(modeId, engines, scenes, activeState, inactiveState),
      );
  }
}
