import type { BarSkin } from '#app/topPanel/barSkins';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { IScreenManager } from '#app/ui/screen/IScreenManager';
import { inject } from '#core/di/inject';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { VezavTypeExtensions } from '#framework/util/VezavTypeExtensions';
import { slotFooter } from './Footer.scene';

export interface ITotalBetTextView {
  updateTotalBetText(): void;
}

/** The bar under the reels. */
export class SlotFooterView extends ui(SceneUiControlBase, slotFooter) implements ITotalBetTextView {
  readonly rootComponent = this.rootNode;
  readonly winText = this.nodes.winText;
  readonly totalWinText = this.nodes.totalWinText;
  readonly freeSpinsText = this.nodes.freeSpinsText;
  readonly customIndicatorHolder = this.nodes.customIndicatorHolder;
  /** Only the footers of skins have one. */
  readonly skinButton = this.rootNode.findByIdAs(ButtonNode, 'skinButton');
  /** Negative until it is set. */
  totalBet = -1;

  private readonly screenManager = inject(IScreenManager);

  updateTotalBetText() {
    if (this.totalBet < 0) return;
    // Beside the upgrade button, a portrait screen has no room for the whole number.
    const hasRoom = this.nodes.upgradeButtonStates.isInState('Hide') || !this.screenManager.isPortraitOrientation;
    this.nodes.totalBetText.text = hasRoom
      ? TypeExtensions.toCommaSeparatedStringFloat(this.totalBet)
      : VezavTypeExtensions.toShortenedString(this.totalBet, 4, 3, '#.###');
  }

  lineButtonsHide() {
    this.lineButtons_Hide();
    this.nodes.lineButtons.visible = false;
  }

  showSkin(skin: BarSkin) {
    this.nodes.barSkin.postStateMachineEvent(skin);
    this.nodes.spinSkin.postStateMachineEvent(skin);
  }

  hideMaxBetTooltip() {
    this.maxBetTooltip_hide();
  }

  betButton_Disbigbet() {
    this.betButton_DisBigbet();
  }

  betDecreaseButton_Disbigbet() {
    this.betDecreaseButton_DisBigbet();
  }
}
export { SlotFooterView as ISlotFooterView };
