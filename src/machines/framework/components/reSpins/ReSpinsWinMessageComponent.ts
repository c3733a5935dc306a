import type { SpinResponse } from '../../core/answers/SpinResponse';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { WinMessageComponent } from '../../wins/spins/WinMessageComponent';

/**
 * Tells the win of a series of re-spins only when its end has been shown, so the win box and the balance give nothing
 * away. A machine registers it as `WinMessageComponent`.
 */
export class ReSpinsWinMessageComponent extends WinMessageComponent {
  private heldBack: SpinResponse | undefined;

  protected override subscribeWinAmount() {
    this.gameStateMachine.stop.paramedEntered.add((current, previous) => {
      if (this.isHeldBack(current, previous)) this.heldBack = current;
      else this.sendWinMessage(current, previous);
    }, this);
    this.gameStateMachine.getState(GameStateMachineStates.END_OF_RESPINS).exited.add(() => {
      if (this.heldBack) this.sendWinMessage(this.heldBack);
      this.heldBack = undefined;
    }, this);
  }

  protected isHeldBack(current: SpinResponse, previous: SpinResponse | undefined): boolean {
    return !current.reSpinCount && !!previous?.reSpinCount;
  }
}
