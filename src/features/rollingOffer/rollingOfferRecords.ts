import { enumTools } from '#core/records/enumTools';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { CoinsCurrencyInfo } from '#framework/api/payments/currencyInfos';
import type { BenefitIconStateBase } from '../common/benefits/benefitStates';
import type { PaymentPageModel } from '../common/payments/pages/PaymentPageModel';

export enum LayoutType {
  NoValue,
  Horizontal,
  Vertical,
  Puzzle,
}
export const LayoutTypeTools = enumTools('LayoutType', LayoutType).parseNamesOnly();

export enum RollingOfferAssetsName {
  LayoutType,
  TimerTimestamp,
  DisclaimerText,
  Option1Image,
  Option2Image,
  Option3Image,
  Option4Image,
}
export const RollingOfferAssetsNameTools = enumTools('RollingOfferAssetsName', RollingOfferAssetsName);

export enum RollingOfferStates {
  /** The option can be bought now. */
  Before,
  After,
  Lock,
}
export enum RollingOfferBuyStatus {
  Success,
  UnSuccess,
  UserCanceled,
}

export class RollingOfferTimerDto {
  /** Seconds since 1970; 0 or less means that the offer has no end. */
  timerTimestamp = 0;
}
/** The `additionalData` of a rolling offer's page. */
export class RollingOfferProgress {
  boughtSteps = 0;
}

/** The picture of each option. Whoever shows one owns it. */
export type RollingOfferImages = readonly (AbstractNode | undefined)[];

export class CoinsCurrencyInfoWithBg extends CoinsCurrencyInfo {}

export class RollingOfferAssetsDto {
  constructor(
    readonly layoutType = LayoutType.NoValue,
    readonly disclaimerText = '',
    readonly images: RollingOfferImages = [],
  ) {}
}
export class RollingOfferOptionsArgs {
  constructor(
    readonly images: RollingOfferImages,
    readonly paymentPageInfo: readonly CoinsCurrencyInfoWithBg[],
    readonly benefitsList: readonly (readonly BenefitIconStateBase[])[],
    readonly optionsCount = 0,
    readonly disclaimerText = '',
  ) {}
}
export class SkuRewardsPaymentPageArgs {
  constructor(
    readonly images: RollingOfferImages,
    readonly paymentPageWithSkuRewards: PaymentPageModel<CoinsCurrencyInfoWithBg>,
    readonly disclaimerText = '',
  ) {}
}
