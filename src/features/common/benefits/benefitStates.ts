import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { HOUR } from '#core/dates';
import { runAndForget } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { MachineSkuBenefitInfo } from '#framework/api/payments/machineBenefits';
import type { BaseGameSkuBenefitInfo } from '#framework/api/rewards/describedRewards';
import type { BoxSkuData } from '#framework/api/rewards/skuData';
import { BenefitIconType } from '#framework/enums/BenefitIconType';
import { FeatureType } from '#framework/enums/FeatureType';
import {
  type BoxBenefitInfo,
  type ChestBenefitInfo,
  type GoldiesBenefitInfo,
  type PromotionWheelBenefitInfo,
  SkuBoxType,
} from './benefitInfos';

export type IconGetter = () => Promise<SceneUiControlBase | undefined>;

export interface IBenefitIconStateVisitor {
  /** Resolves when the view shows the state. The view looks up what to draw by the state's class. */
  visit(state: BenefitIconStateBase): Promise<void>;
}

/** One extra that a purchase brings besides its coins. Durations are milliseconds unless their name says otherwise. */
export abstract class BenefitIconStateBase {
  /** Only enabled states are shown. */
  isEnabled = false;
  vaultFeatureType = FeatureType.None;

  /** Does not wait for the visit. */
  accept(visitor: IBenefitIconStateVisitor) {
    runAndForget(visitor.visit(this), visitor, 'Could not show the benefit');
  }

  /** `new TokensBenefitIconState().with({ amount: 5, isEnabled: true })` */
  with(fields: Partial<this>): this {
    return Object.assign(this, fields);
  }
}

export class CraftingBenefitIconState extends BenefitIconStateBase {
  boxInfo?: BoxBenefitInfo;
}
export class ChestBenefitIconState extends BenefitIconStateBase {
  chestInfo?: ChestBenefitInfo;
}
export class QlmBenefitIconState extends BenefitIconStateBase {
  level = 0;
  /** The page's loyalty multiplier, as a fraction. */
  rewardText = 0;
  status?: string;
  statusPoints = 0;
}
export class HpBenefitIconState extends BenefitIconStateBase {}
export class BoostBenefitIconState extends BenefitIconStateBase {}
export class ExtraPicksBenefitIconState extends BenefitIconStateBase {
  picksAmount = 0;
}
export class NewExtraPicksBenefitIconState extends BenefitIconStateBase {
  picksAmount = 0;
  benefitIconType = BenefitIconType.ExtraWheels;
}
export class SkipMIssionCardBenefitIconState extends BenefitIconStateBase {
  skipCardAmount = 0;
}
export class StampCardBenefitIconState extends BenefitIconStateBase {}
export class TreatPointsBenefitIconState extends BenefitIconStateBase {
  amount = 0;
}
export class CraftingPointsBoosterBenefitsIconState extends BenefitIconStateBase {
  durationInMillis = 0;
  dishesCap = 0;

  get durationInHoursTxt() {
    return `${this.durationInMillis / HOUR} HRS`;
  }
}
export class PetProgressBoostBenefitIconState extends BenefitIconStateBase {
  value = 0;
  duration = 0;
}
export class DigitDashBoosterBenefitIconState extends BenefitIconStateBase {
  value = 0;
  duration = 0;
}
export class MachineFeatureBenefitIconState extends BenefitIconStateBase {
  benefitInfo?: MachineSkuBenefitInfo;
}
export class ExtraBombsBenefitIconState extends BenefitIconStateBase {
  amount = 0;
}
export class MegaBombBenefitIconState extends BenefitIconStateBase {
  amount = 0;
}
export class CraftingJokerBoxBenefitIconState extends BenefitIconStateBase {
  quantity = 0;
}
export class WheelBenefitIconState extends BenefitIconStateBase {
  info: readonly PromotionWheelBenefitInfo[] = [];
}
export class ExpressSuperBonusBenefitIconState extends BenefitIconStateBase {
  duration = 0;
}
export class ExternalBonusGameBenefitIconState extends BenefitIconStateBase {
  constructor(
    readonly getBenefitIconAsync: IconGetter = async () => undefined,
    readonly getBenefitTextAsync: () => Promise<readonly string[]> = async () => [],
  ) {
    super();
  }
}
export class PetAccessoryBenefitIconState extends BenefitIconStateBase {
  accessoryId = 0;
}
export class PetWashMeBenefitIconState extends BenefitIconStateBase {
  duration = 0;
}
export class PalaceZovodiBoxBenefitIconState extends BenefitIconStateBase {
  zovodiBoxInfo?: BoxSkuData;
}
export class PalaceGoldiesBenefitIconState extends BenefitIconStateBase {
  goldiesInfo?: GoldiesBenefitInfo;
}
export class DoubleGoldiesIconState extends BenefitIconStateBase {
  value = 0;
  durationInMillis = 0;
}
export class SkinSpinBenefitIconState extends BenefitIconStateBase {
  skinSpinInfo?: { readonly name: string; readonly getIcon: IconGetter };
}
export class SkuBoxBenefitIconState extends BenefitIconStateBase {
  skuBoxInfo?: { readonly model: { readonly transparent: boolean; readonly type: SkuBoxType } };

  get isDrawn() {
    return this.skuBoxInfo?.model.transparent === true || this.skuBoxInfo?.model.type === SkuBoxType.Skin;
  }
}
export class GoldenWheelBenefitIconState extends BenefitIconStateBase {
  hasGoldenWheel = false;
}
export class SnapsBoostersBenefitIconState extends BenefitIconStateBase {
  boostersAmount = 0;
}
export class TokensBenefitIconState extends BenefitIconStateBase {
  amount = 0;
}
export class ZuviZezoravavBoosterBenefitIconState extends BenefitIconStateBase {
  duration = 0;
}
export class LuckyItemBenefitIconState extends BenefitIconStateBase {
  freeAttempts = 0;
}
export class ProgressiveChestBenefitIconState extends BenefitIconStateBase {}
export class BaseGameSkuBenefitIconState extends BenefitIconStateBase {
  benefitInfo?: BaseGameSkuBenefitInfo;
}
export class ScratchCardBenefitIconState extends BenefitIconStateBase {
  setIconToHolder?: (holder: ContainerNode) => Promise<unknown>;
  shouldShowCustomIcon = false;
  iconTitle?: string;
  iconDescription?: string;
}
export class PetExtraTimeBenefitIconState extends BenefitIconStateBase {
  benefitIconType = BenefitIconType.PetExtraTime;
  duration = 0;
}
export class StdTilesBenefitIconState extends BenefitIconStateBase {
  amount = 0;
}
export class DavaZiridChipsBenefitIconState extends BenefitIconStateBase {
  amount = 0;
}
export class GamePassBenefitIconState extends BenefitIconStateBase {
  gameId?: string;
  benefitIconType = BenefitIconType.GamePassQuest;
  durationMinutes = 0;
}
