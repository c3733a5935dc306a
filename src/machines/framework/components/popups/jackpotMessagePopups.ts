import type { IAutoClosablePopup } from '#app/ui/behaviors/behaviorSupports';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { JackpotTiers } from '../jackpots/JackpotPanelDataProvider';
import { JackpotPopupController, QueuedJackpotPopup, timeOfJackpot } from '../jackpots/jackpotPopups';
import { IJackpotNameMapper } from '../jackpots/popupQueue';
import { UntypedPopupLayout } from './FeaturePopupLayout';
import { jackpotWonNames, jackpotWonScene } from './Features.scene';
import type { JackpotMessage } from './popupMessages';

/** The base of the jackpot popups that a listener fills from a message. */
export abstract class JackpotPopupBase extends UntypedPopupLayout {
  override autoCloseTime = timeOfJackpot;
  jackpotId = 0;
  jackpotMultiplier = 1;
  private readonly tiers = inject.optional(JackpotTiers);

  override get toldWin() {
    return this.shownWin;
  }

  init({ winAmount, jackpotId, jackpotMultiplier }: JackpotMessage) {
    this.jackpotId = jackpotId;
    this.jackpotMultiplier = jackpotMultiplier;
    this.setWin(winAmount);
    this.showCustomState(this.getShowState());
  }

  /** The jackpot has the name by which the machine's panel calls it. Without a panel its id stands for the name. */
  getShowState() {
    const name = jackpotWonNames.indexOf(this.tiers?.names[this.jackpotId] ?? '');
    return `win_${name < 0 ? this.jackpotId : name}`;
  }
}

export class JackpotWonPopup extends ui(JackpotPopupBase, jackpotWonScene) {}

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
export class InnerJackpotPopupWithSkipV3 extends QueuedJackpotPopup implements IAutoClosablePopup {
  readonly isCloseByTouch = true;
  readonly autoCloseTime = timeOfJackpot;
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
