import { ui } from '#app/ui/controls/ui';
import { Popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import * as kit from '../../kit';
import { denominationsPopup } from './Slot125.scene';
import { Slot125JackpotPanelComponent } from './Slot125JackpotPanelComponent';
import { Slot125SlotConfig } from './Slot125SlotConfig';

export class Slot125DenominationsPopup extends ui(PopupV3Layout<void>, denominationsPopup, {
  closeClicked: 'closeBtn',
}) {}

/** Shows the jackpots as they stand above the reels, and raises the bet to where one is played for with a press. */
export class Slot125DenominationsViewController extends Popup<Slot125DenominationsPopup> {
  private readonly bets = inject(kit.GameFeatureManager);
  private readonly config = inject(Slot125SlotConfig);
  private readonly jackpots = inject(Slot125JackpotPanelComponent);

  constructor() {
    super({ view: Slot125DenominationsPopup });
  }

  protected override async onInitializeAsync() {
    const { view, bets } = this;
    const { amounts, levels, bets: prices } = view.nodes;
    const format = TypeExtensions.toCommaSeparatedString;
    view.closeClicked.add(view.dismiss, view);
    for (const [index, bet] of this.config.denominationBets.entries()) {
      const totalBet = bet * bets.linesCount;
      amounts[index]!.text = format(this.jackpots.shownAmount(index));
      prices[index]!.text = `From bet ${format(totalBet)}`;
      levels[index]!.disabled = bet > bets.maxFeatureValue;
      levels[index]!.clicked.add(() => this.choose(bet), view);
    }
  }

  /** A higher bet plays for the jackpot too, and for the amount that the list shows. */
  private choose(bet: number) {
    if (this.bets.featureValue < bet) this.bets.setClosestBet(bet, true);
    this.view.dismiss();
  }
}

export class Slot125DenominationsPopupController {
  private readonly popups = inject(kit.ISlotPopupManager);

  showAsync(token: CancellationToken) {
    const order = {
      type: BlockingActionCommandType.MachineBetSelectionPopup,
      source: BlockingActionSource.UserClick,
      token,
    };
    return this.popups.openPopupAsync(order, Slot125DenominationsViewController);
  }
}
