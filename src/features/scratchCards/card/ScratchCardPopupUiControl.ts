import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NavigationSettings } from '#app/ui/screen/NavigationSettings';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { ScratchItemType } from '../data/ScratchCardApi';
import { scratchCardPopup, scratchItem } from '../ScratchCard.scene';

export class ScratchCardPopupUiControl extends ui(PopupV3Layout, scratchCardPopup, { collectClicked: 'collectBtn' }) {
  override readonly navigationSettings = new NavigationSettings(true);
  private readonly timePattern = this.nodes.timeText.text;

  /** The card stays until its coins are collected. */
  override onNavigateBack() {
    this.collectClicked.emit();
  }

  /** Tells how many squares of the type are left to scratch; 0 changes nothing. */
  setPickAmount(type: ScratchItemType, amount: number) {
    if (!amount) return;
    const { pickAmountCoins, pickAmountMultiplier } = this.nodes;
    (type === ScratchItemType.Coins ? pickAmountCoins : pickAmountMultiplier).text = String(amount);
    if (amount > 1) this.squaresTxtStates_Many();
    else this.squaresTxtStates_One();
  }

  /** Warns the player that the card will go on by itself; 0 takes the warning away. */
  setSecondsLeft(seconds: number) {
    this.nodes.timeText.text = seconds ? formatComposite(this.timePattern, String(seconds)) : '';
  }

  async hideHighlightAreaAsync(token: CancellationToken) {
    if (this.nodes.scratchCommunications.isInState('ShowMultiplier')) {
      await this.scratchCommunications_HideMultiplier_Async(token);
    } else {
      await this.scratchCommunications_HideCoins_Async(token);
    }
  }

  showWin(coins: number, multiplier: number, won: number) {
    const { productText, winText } = this.nodes;
    productText.text = formatComposite(
      productText.text,
      TypeExtensions.toCommaSeparatedString(coins),
      TypeExtensions.toCommaSeparatedString(multiplier),
    );
    winText.text = TypeExtensions.toCommaSeparatedString(won);
    this.scratchCommunications_Win();
    this.collectBtn_Up();
  }
}

export class ScratchItemUiControl extends ui(SceneUiControlBase, scratchItem, { itemClicked: 'itemBtn' }) {}
