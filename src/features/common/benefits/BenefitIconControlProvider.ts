import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { HOUR } from '#core/dates';
import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import type { MachineSkuBenefitInfo } from '#framework/api/payments/machineBenefits';
import { BenefitIconType } from '#framework/enums/BenefitIconType';
import { BenefitIconUiControlSize } from '#framework/enums/BenefitIconUiControlSize';
import type { StampCardInfo } from '../stampCard/IStampCardService';
import { IBenefitIconsUiControlFactory, chestIconType } from './BenefitIconsUiControlFactory';
import type { PromotionWheelBenefitInfo } from './benefitInfos';
import type { PaymentPageIconUiControl } from './iconControls';

/** Puts the icon of a benefit, with its amount, into the holder that payment pages use. */
export class BenefitIconControlProvider {
  private readonly icons = inject(IBenefitIconsUiControlFactory);
  private readonly controls = inject(IUiControlFactory);

  getCommonIconControlAsync(type: BenefitIconType) {
    return this.createAsync([type], (frame) => frame.setIconState(type));
  }

  getChestIconControlAsync(chestTypeId: number, count: number, totalCount: number) {
    return this.createAsync(
      [chestIconType(chestTypeId), chestTypeId],
      (frame) => frame.setIconState(chestIconType(chestTypeId)),
      (frame, icon) => frame.setChestIcon(chestTypeId, count, totalCount, icon),
    );
  }

  getCraftingBoosterIconControlAsync(type: BenefitIconType, durationMs: number) {
    const hours = durationMs / HOUR;
    return this.createAsync([type, 0, hours], (frame) => frame.setCraftingPointsBoosterIconState(hours));
  }

  getTokensIconControlAsync(count: number) {
    return this.createAsync([BenefitIconType.Tokens, 0, count], (frame) => frame.setTokensIconState(count));
  }

  getBoxIconControlAsync(boxType: number, rareness: number, count: number, totalCount: number) {
    return this.createAsync(
      [BenefitIconType.CraftingBox, boxType],
      (frame) => frame.setIconState(BenefitIconType.CraftingBox),
      (frame, icon) => frame.setCraftBoxIcon(rareness, count, totalCount, icon),
    );
  }

  getZovodiBoxIconControlAsync(boxType: number, boxValue: number) {
    return this.createAsync(
      [BenefitIconType.PalaceZovodiBox, boxType],
      (frame) => frame.setIconState(BenefitIconType.PalaceZovodiBox),
      (frame, icon) => frame.setZovodiBoxBoxIcon(boxValue, icon),
    );
  }

  getSkipMissionCardIconControlAsync(count: number) {
    return this.createAsync(
      [BenefitIconType.SkipMissionCard],
      (frame) => frame.setIconState(BenefitIconType.SkipMissionCard),
      (frame, icon) => frame.setSkipMissionCardIcon(count, icon),
    );
  }

  getStatusPointsIconControlAsync(points: number) {
    return this.createAsync(
      [BenefitIconType.StatusPoints],
      (frame) => frame.setIconState(BenefitIconType.StatusPoints),
      (frame, icon) => frame.setStatusPointsIcon(points, icon),
    );
  }

  getXpMultiplierIconControlAsync(multiplier: number) {
    return this.createAsync(
      [BenefitIconType.XpMultiplier, multiplier],
      (frame) => frame.setXpIconState(multiplier),
      (frame, icon) => frame.setXpMultiplierIcon(multiplier, icon),
    );
  }

  getExtraPicksIconControlAsync(count: number) {
    return this.createAsync(
      [BenefitIconType.ExtraPicks],
      (frame) => frame.setIconState(BenefitIconType.ExtraPicks),
      (frame, icon) => frame.setExtraPicksIcon(count, icon),
    );
  }

  async getStampCardIconControlAsync(card?: StampCardInfo) {
    const { StampCardIconUiControl } = await import('./iconControls');
    return this.createAsync(
      [BenefitIconType.StampCard],
      (frame) => frame.setIconState(BenefitIconType.StampCard),
      (frame, icon) => {
        if (card && icon instanceof StampCardIconUiControl) icon.init(card);
        frame.setCommonIcon(icon);
      },
    );
  }

  getExtraFeaturesControlAsync(featuresInfo?: MachineSkuBenefitInfo) {
    return this.createWithPictureAsync(BenefitIconType.ExtraFeatures, featuresInfo);
  }

  getPromotionWheelIconControlAsync(wheelInfo?: PromotionWheelBenefitInfo) {
    return this.createWithPictureAsync(BenefitIconType.PromotionWheel, wheelInfo);
  }

  getTreatPointsIconControlAsync(amount: number) {
    return this.createAsync([BenefitIconType.TreatPoints], (frame) => frame.setTreatPointsIconState(amount));
  }

  getStdTilesIconControlAsync(amount: number) {
    return this.createAsync([BenefitIconType.StdTiles], (frame) => frame.setStdTilesIconState(amount));
  }

  getGoldenWheelIconControlAsync() {
    return this.getCommonIconControlAsync(BenefitIconType.GoldenWheel);
  }

  private createWithPictureAsync(type: BenefitIconType, info?: { readonly benefitIconUrl?: string }) {
    return this.createAsync(
      [type],
      (frame) => frame.setIconState(type),
      (frame, icon) => {
        frame.setCommonIcon(icon);
        runAndForget(this.icons.initIconAsync(icon, info), this, 'Could not show the picture of the benefit');
      },
    );
  }

  private async createAsync(
    [type, variantId = 0, value = 0]: [type: BenefitIconType, variantId?: number, value?: number],
    setState: (frame: PaymentPageIconUiControl) => void,
    placeIcon = (frame: PaymentPageIconUiControl, icon?: SceneUiControlBase) => frame.setCommonIcon(icon),
  ) {
    const icon = await this.icons.getBenefitIconUiControl(type, variantId, BenefitIconUiControlSize.Default, value);
    const { PaymentPageIconUiControl } = await import('./iconControls');
    const frame = await this.controls.createAndInitializeAsync(PaymentPageIconUiControl);
    setState(frame);
    placeIcon(frame, icon);
    return frame;
  }
}
