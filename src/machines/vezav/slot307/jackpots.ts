import { inject } from '#core/di/inject';
import { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import { Slot307JackpotPopupConfig } from './Slot307Config';

/** Darkens the other pots while it pays one. */
export class Slot307JackpotPopupController extends kit.JackpotPopupController {
  private readonly config = inject(Slot307JackpotPopupConfig);
  protected override readonly autoCloseDelay = this.config.popupCloseDelay;
  private readonly scenes = inject(kit.ISlotSceneProvider);
  private readonly jackpot = new kit.Slot307JackpotDto(this.data.winAmount, this.data.jackpotId);

  protected override async onStartAsync() {
    const others = this.config.dimmedJackpotStates
      .filter((id) => id !== this.jackpot.jackpotId)
      .flatMap((id) => this.scenes.slotScene.findByIdAs(ControlNode, `jackpot_${id}`) ?? []);
    const post = (state: string) => others.forEach((pot) => pot.postStateMachineEvent(state));
    post('dimmed');
    try {
      return await super.onStartAsync();
    } finally {
      post('default');
    }
  }
}
