import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { PlaySoundAction } from '#engine/scene/actions/soundActions';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';

/** Plays those sounds of re-spins that the machine has. */
export class RespinSoundsComponent extends SlotComponentBase {
  protected respinsWinSound = 'respins_win';
  protected respinBoxEnterSound = 'respin_box_enter';
  protected respinBoxExitSound = 'respin_box_exit';

  playRespinEnterSound() {
    this.findSound(this.respinBoxEnterSound)?.play();
  }

  playRespinEndSound() {
    this.findSound(this.respinBoxExitSound)?.play();
  }

  getPlayRespinFinalSoundAction(): AbstractAction {
    return new PlaySoundAction(this.findSound(this.respinsWinSound));
  }

  private findSound(id: string) {
    return this.machineEnvironment.soundsScene.findById(id)?.extractSound();
  }
}
export { RespinSoundsComponent as IRespinSoundsProvider };
