import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { runAndForget } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { BenefitIconType } from '#framework/enums/BenefitIconType';
import { placeInRow } from '../rewards/icons/placeInRow';
import { commaForm, rounded } from '../rewards/texts/rewardTexts';
import type { StampCardInfo } from '../stampCard/IStampCardService';
import { benefitBoxIcon, benefitIcon, paymentPageIcon, stampCardIcon } from './BenefitIcons.scene';

export class BenefitIconSceneUiControl extends ui(LayoutElementUiControl, benefitIcon) {
  static readonly names: readonly string[] = benefitIcon.args;

  /** Lets a scratch card put its own picture in the place of the usual one, which stays where there is none. */
  init(shouldShowCustomIcon: boolean, setIconToHolder?: (holder: ContainerNode) => Promise<unknown>) {
    if (!shouldShowCustomIcon || !setIconToHolder) return;
    const { art, customHolder } = this.nodes;
    const loading = setIconToHolder(customHolder).then(() => (art.visible = customHolder.children.length === 0));
    runAndForget(loading, this, 'Could not show the custom icon');
  }
}

/** The stamp card, with the stamps that it has and needs. */
export class StampCardIconUiControl extends ui(LayoutElementUiControl, stampCardIcon) {
  init({ reachedStampsCount, targetStampsCount }: StampCardInfo) {
    this.nodes.stampsTxt.text = `${reachedStampsCount}/${targetStampsCount}`;
  }
}

export class BenefitBoxIconUiControl extends ui(LayoutElementUiControl, benefitBoxIcon) {}

/** The holder of one benefit on payment pages: its icon over an amount. */
export class PaymentPageIconUiControl extends ui(LayoutElementUiControl, paymentPageIcon) {
  iconType: BenefitIconType | undefined;

  setIconState(type: BenefitIconType) {
    this.iconType = type;
  }

  setCraftingPointsBoosterIconState(hours: number) {
    this.showKind(BenefitIconType.CraftingPointsBooster, `${rounded(hours)} HRS`);
  }

  setTokensIconState(count: number) {
    this.showKind(BenefitIconType.Tokens, commaForm(count));
  }

  setXpIconState(multiplier: number) {
    this.showKind(BenefitIconType.XpMultiplier, `x${multiplier} XP`);
  }

  setTreatPointsIconState(amount: number) {
    this.showKind(BenefitIconType.TreatPoints, commaForm(amount));
  }

  setStdTilesIconState(amount: number) {
    this.showKind(BenefitIconType.StdTiles, commaForm(amount));
  }

  setCommonIcon(icon: SceneUiControlBase | undefined) {
    this.nodes.iconHolder.removeAllChildren();
    if (icon) placeInRow(this.nodes.iconHolder, [icon]);
  }

  setChestIcon(_chestTypeId: number, _count: number, totalCount: number, icon?: SceneUiControlBase) {
    this.showIcon(icon, totalCount ? `${totalCount} cards` : '');
  }

  setCraftBoxIcon(_rareness: number, _count: number, totalCount: number, icon?: SceneUiControlBase) {
    this.showIcon(icon, commaForm(totalCount));
  }

  setZovodiBoxBoxIcon(boxValue: number, icon?: SceneUiControlBase) {
    this.showIcon(icon, commaForm(boxValue));
  }

  setSkipMissionCardIcon(count: number, icon?: SceneUiControlBase) {
    this.showIcon(icon, commaForm(count));
  }

  setStatusPointsIcon(points: number, icon?: SceneUiControlBase) {
    this.showIcon(icon, commaForm(points));
  }

  setXpMultiplierIcon(multiplier: number, icon?: SceneUiControlBase) {
    this.showIcon(icon, `x${multiplier} XP`);
  }

  setExtraPicksIcon(count: number, icon?: SceneUiControlBase) {
    this.showIcon(icon, commaForm(count));
  }

  private showKind(type: BenefitIconType, words: string) {
    this.setIconState(type);
    this.nodes.amountTxt.text = words;
  }

  private showIcon(icon: SceneUiControlBase | undefined, words: string) {
    this.setCommonIcon(icon);
    this.nodes.amountTxt.text = words;
  }
}
