import { ReSpinsWinMessageComponent } from '../../../framework/components/reSpins/ReSpinsWinMessageComponent';
import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';
import { SpinResponseFeatureExtensions } from '../../../framework/net/features/SpinResponseFeatureExtensions';

/** Tells the win of reels that nudge only once they have moved, on a machine that has re-spins too. */
export class NudgingReSpinsWinMessageComponent extends ReSpinsWinMessageComponent {
  private moving: SpinResponse | undefined;

  protected override subscribeWinAmount() {
    const { stop } = this.gameStateMachine;
    stop.paramedEntered.add((current, previous) => {
      const [movement] = SpinResponseFeatureExtensions.getReelMovementFeature(current);
      this.moving = movement && !this.isHeldBack(current, previous) ? current : undefined;
    }, this);
    super.subscribeWinAmount();
    stop.exited.add(() => {
      const { moving } = this;
      this.moving = undefined;
      if (moving) this.sendWinMessage(moving);
    }, this);
  }

  protected override isSilent(current: SpinResponse) {
    return current === this.moving;
  }
}
