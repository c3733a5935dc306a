import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { HOUR } from '#core/dates';
import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import type { MachineSkuBenefitInfo } from '#framework/api/payments/machineBenefits';
import { BenefitIconType } from '#framework/enums/BenefitIconType';
import { BenefitIconUiControlSize } from '#framework/enums/BenefitIconUiControlSize';
import { commaForm } from '../rewards/texts/rewardTexts';
import { type StampCardInfo } from '../stampCard/IStampCardService';
import { IBenefitIconsUiControlFactory, chestIconType } from './BenefitIconsUiControlFactory';
import type { PromotionWheelBenefitInfo } from './benefitInfos';

/** Puts the icon of a benefit, with its amount, into the holder that payment pages use. */
export class BenefitIconControlProvider {
  private readonly icons = inject(IBenefitIconsUiControlFactory);
  private readonly controls = inject(IUiControlFactory);

  getCommonIconControlAsync(type: BenefitIconType) {
    return this.createAsync(type);
  }
  getChestIconControlAsync(chestTypeId: number, _count: number, totalCount: number) {
    return this.createAsync(chestIconType(chestTypeId), totalCount ? `${totalCount} cards` : '', chestTypeId);
  }
  getCraftingBoosterIconControlAsync(type: BenefitIconType, durationMs: number) {
    return this.createAsync(type, `${durationMs / HOUR} HRS`, 0, durationMs / HOUR);
  }
  getTokensIconControlAsync(count: number) {
    return this.createAsync(BenefitIconType.Tokens, commaForm(count), 0, count);
  }
  getBoxIconControlAsync(boxType: number, _rareness: number, _count: number, totalCount: number) {
    return this.createAsync(BenefitIconType.CraftingBox, commaForm(totalCount), boxType);
  }
  getZovodiBoxIconControlAsync(boxType: number, boxValue: number) {
    return this.createAsync(BenefitIconType.PalaceZovodiBox, commaForm(boxValue), boxType);
  }
  getSkipMissionCardIconControlAsync(count: number) {
    return this.createAsync(BenefitIconType.SkipMissionCard, commaForm(count));
  }
  getStatusPointsIconControlAsync(points: number) {
    return this.createAsync(BenefitIconType.StatusPoints, commaForm(points));
  }
  getXpMultiplierIconControlAsync(multiplier: number) {
    return this.createAsync(BenefitIconType.XpMultiplier, `x${multiplier} XP`, multiplier);
  }
  getExtraPicksIconControlAsync(count: number) {
    return this.createAsync(BenefitIconType.ExtraPicks, commaForm(count));
  }
  getStampCardIconControlAsync(card?: StampCardInfo) {
    return this.createAsync(BenefitIconType.StampCard, card && `${card.reachedStampsCount}/${card.targetStampsCount}`);
  }
  getExtraFeaturesControlAsync(featuresInfo?: MachineSkuBenefitInfo) {
    return this.createAsync(BenefitIconType.ExtraFeatures, '', 0, 0, featuresInfo);
  }
  getPromotionWheelIconControlAsync(wheelInfo?: PromotionWheelBenefitInfo) {
    return this.createAsync(BenefitIconType.PromotionWheel, '', 0, 0, wheelInfo);
  }
  getTreatPointsIconControlAsync(amount: number) {
    return this.createAsync(BenefitIconType.TreatPoints, commaForm(amount));
  }
  getStdTilesIconControlAsync(amount: number) {
    return this.createAsync(BenefitIconType.StdTiles, commaForm(amount));
  }
  getGoldenWheelIconControlAsync() {
    return this.createAsync(BenefitIconType.GoldenWheel);
  }

  private async createAsync(
    type: BenefitIconType,
    words = '',
    variantId = 0,
    value = 0,
    info?: { readonly benefitIconUrl?: string },
  ) {
    const { PaymentPageIconUiControl } = await import('./iconControls');
    const frame = await this.controls.createAndInitializeAsync(PaymentPageIconUiControl);
    frame.setIconState(type, words);
    const icon = await this.icons.getBenefitIconUiControl(type, variantId, BenefitIconUiControlSize.Default, value);
    frame.setCommonIcon(icon);
    runAndForget(this.icons.initIconAsync(icon, info), this, 'Could not show the picture of the benefit');
    return frame;
  }
}
