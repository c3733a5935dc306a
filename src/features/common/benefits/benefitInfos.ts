import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';

export class BoxBenefitInfo {
  id = 0;
  rareness = 0;
  count = 0;
  totalCount = 0;
  type = 0;
  pageAttributeId = 0;
  name = '';
}

export class ChestBenefitInfo {
  constructor(
    public count = 0,
    public totalCount = 0,
    public rareness = 0,
    public chestTypeId = 0,
    public chestName = '',
  ) {}
}

export class GoldiesBenefitInfo {
  constructor(
    public amount = 0,
    public pageAttributeId = 0,
  ) {}
}

export class PromotionWheelLabel {
  static readonly DEFAULT = new PromotionWheelLabel('WINNERS WHEEL', 'This purchase grants a spin on Winners Wheel');

  constructor(
    readonly title: string,
    readonly text: string,
  ) {}
}

export class PromotionWheelBenefitInfo {
  readonly label: PromotionWheelLabel;
  readonly benefitIconUrl: string;

  constructor(
    sent: { readonly label?: PromotionWheelLabel; readonly benefitIconUrl?: string } | undefined,
    readonly id = 0,
  ) {
    this.label = sent?.label ?? PromotionWheelLabel.DEFAULT;
    this.benefitIconUrl = sent?.benefitIconUrl ?? '';
  }
}

export enum SkuBoxType {
  Default,
  Skin,
}

export enum ExternalBonusGameBenefitLocation {
  PaymentPageItem,
  PaymentPageItemTooltip,
  SuccessfulPurchasePopupItem,
}

/** A name that no game has gives `Undefined`. */
export function bonusGameTypeOf(name: string | undefined): ExternalBonusGameType {
  const named = ExternalBonusGameType[name as keyof typeof ExternalBonusGameType];
  return typeof named === 'number' ? named : ExternalBonusGameType.Undefined;
}

export interface SkuBoxModel {
  readonly id: number;
  readonly transparent: boolean;
  readonly type: SkuBoxType;
}
