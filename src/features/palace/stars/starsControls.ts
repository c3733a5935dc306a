import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { colorOf, type Tint } from '#engine/scene/palette';
import type { PalaceGoldiesCurrencyInfo } from '#framework/api/payments/currencyInfos';
import type { ICurrencyRenderingStrategy } from '#framework/api/payments/CurrencyRenderingStrategy';
import { showGoods } from '../../common/payments/pages/showGoods';
import { hearEvent } from '../screen/hearEvent';
import {
  palaceGetGoldies,
  palaceGoldiesIndication,
  palaceGoldiesPage,
  palaceStarsBalanceBar,
} from './PalaceStars.scene';

/** The button beside the stars that leads to the page that sells more. */
export class PalaceGoldiesIndicationUiControl extends ui(SceneUiControlBase, palaceGoldiesIndication, {
  onPaymentPageClicked: 'goldyPPBtn',
}) {
  goldyPPBtn_Disable() {
    this.goldyPPBtn_Dis();
  }
}

export class PalaceStarsBalanceBarUiControl extends ui(SceneUiControlBase, palaceStarsBalanceBar, {
  onDoubleStarsClicked: 'multiplierBtn',
}) {
  private indication: PalaceGoldiesIndicationUiControl | undefined;

  override initializeComponents() {
    super.initializeComponents();
    const { maxedOutMode, amountStars } = this.nodes;
    hearEvent(maxedOutMode, 'runGoldiesButtonStaticUp', () => this.indication?.goldyPPBtn_Up());
    hearEvent(maxedOutMode, 'runGoldiesButtonStaticDisable', () => this.indication?.goldyPPBtn_Disable());
    hearEvent(amountStars, 'runGoldiesBtnAnim', () => this.indication?.goldy_Anim());
  }

  get tooltipHolder() {
    return this.nodes.tooltipHolder;
  }

  setGoldieIndicationControl(indication: PalaceGoldiesIndicationUiControl) {
    this.indication = indication;
    this.nodes.goldiesHolder.setSingleChild(indication.rootNode);
  }

  showStarsPpButton(isEnabled: boolean) {
    if (isEnabled) this.indication?.goldyPPBtn_Up();
    else this.indication?.goldyPPBtn_Disable();
  }

  showBalance(balance: number) {
    this.nodes.starsText.text = String(balance);
  }

  /** Plays the change of the amount, and gives its length in milliseconds. */
  animateAmount(kind: 'PLAIN' | 'MAXED_OUT' | 'STAR_BOOSTER'): number {
    const state = kind === 'PLAIN' ? 'ANIM_TEXT' : (`ANIM_TEXT_${kind}` as const);
    this.nodes.amountStars.postStateMachineEvent(state);
    return Math.trunc(this.nodes.amountStars.getStateActionDuration(state));
  }

  amountStars_ValueText() {
    this.colorAmount('white');
  }

  amountStars_StarBooster() {
    this.colorAmount('gold');
  }

  amountStars_Dimmed() {
    this.colorAmount('quiet');
  }

  /** Spins bring no more stars. */
  setMaxedOutState() {
    this.colorAmount('gold');
    this.maxedOutMode_MaxedOut();
  }

  showStarMultiplier(multiplier: number) {
    this.nodes.multiplierText.text = `x${multiplier}`;
    this.starMultiplier_Show();
  }

  private colorAmount(tint: Tint) {
    this.nodes.starsText.transformModel.color = colorOf(tint);
  }
}

export class PalaceGetGoldiesUiControl extends ui(SceneUiControlBase, palaceGetGoldies, {
  getGoldiesClicked: 'getGoldiesBtn',
}) {}

export class PalaceGoldiesPageUiControl extends ui(PopupV3Layout<number>, palaceGoldiesPage, {
  closeClicked: 'closeBtn',
}) {
  showOffers(options: readonly PalaceGoldiesCurrencyInfo[], prices: ICurrencyRenderingStrategy) {
    const goods = options.map(({ palaceGoldiesSkuData, cost }) => ({
      amount: palaceGoldiesSkuData?.amount ?? 0,
      cost,
    }));
    showGoods(this.nodes, goods, prices);
  }
}
