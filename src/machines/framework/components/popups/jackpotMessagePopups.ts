import type { IAutoClosablePopup } from '#app/ui/behaviors/behaviorSupports';
import { inject } from '#core/di/inject';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { JackpotPopupBase, JackpotPopupController } from '../jackpots/jackpotPopups';
import { IJackpotNameMapper } from '../jackpots/popupQueue';
import type { JackpotEventsWon } from './popupMessages';

/** The jackpot popup as a listener shows it: filled from a message, and closed by its button or by itself. */
export class JackpotWonPopup extends JackpotPopupBase implements IAutoClosablePopup {
  readonly autoCloseTime: number = 5000;
  readonly isCloseByTouch: boolean = false;
  jackpotId = 0;
  jackpotMultiplier = 1;

  override initializeComponents() {
    this.collectClicked.add(this.dismiss, this);
  }
  init({
    winAmount,
    jackpotId,
    jackpotMultiplier,
  }: Pick<JackpotEventsWon, 'winAmount' | 'jackpotId' | 'jackpotMultiplier'>) {
    this.jackpotId = jackpotId;
    this.jackpotMultiplier = jackpotMultiplier;
    this.setWin(winAmount);
    this.nodes.tier.visible = false; // The server's id alone does not tell the jackpot's name.
    if (this.rootNode instanceof ControlNode) this.rootNode.postStateMachineEvent(this.getShowState());
  }
  setWin(winAmount: number) {
    this.nodes.amount.text = TypeExtensions.toCommaSeparatedString(winAmount);
  }
  getShowState() {
    return `win_${this.jackpotId}`;
  }
}

export class JackpotDoubleWinPopup extends JackpotWonPopup {
  override getShowState() {
    return super.getShowState() + (this.jackpotMultiplier > 1 ? '_double' : '');
  }
}

export class JackpotMultiplierWinPopup extends JackpotWonPopup {
  override getShowState() {
    return `${super.getShowState()}_x${this.jackpotMultiplier}`;
  }
}

/** A touch anywhere skips it. */
export class InnerJackpotPopupWithSkipV3 extends JackpotPopupBase implements IAutoClosablePopup {
  readonly isCloseByTouch = true;
}

export class InnerJackpotPopupWithSkipV3Controller extends JackpotPopupController {
  private readonly jackpotNames = inject(IJackpotNameMapper);

  protected override async createUiControlAsync() {
    const view = await this.controls.createAndInitializeAsync(InnerJackpotPopupWithSkipV3, {
      token: this.disposeToken,
    });
    view.showType(this.jackpotNames.getType(this.data.jackpotId));
    return view;
  }
}
