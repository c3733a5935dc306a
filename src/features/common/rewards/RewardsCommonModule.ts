import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { UnseenTurns } from '../turns/UnseenTurns';
import { IRewardBehaviorController, IRewardExternalController } from './behaviors/IRewardExternalController';
import {
  CartavelBombRewardBehavior,
  ExpressBonusRewardBehavior,
  MegaBonusRewardBehavior,
  SkipMissionCardRewardBehavior,
  XpMultiplierRewardBehavior,
} from './behaviors/rewardBehaviors';
import { ScopedRewardExternalController } from './behaviors/RewardExternalController';
import { RewardPlaces } from './collecting/RewardPlaces';
import { RewardsPrefetcher } from './collecting/RewardsPrefetcher';
import { RewardsPresenter } from './collecting/RewardsPresenter';
import { UntoldPrizes } from './collecting/UntoldPrizes';
import { BenefitTooltipContentFactory } from './icons/BenefitTooltipContentFactory';
import { FormulaBuilder, RewardFormulaBuilder } from './icons/FormulaBuilder';
import {
  BaseFormulaIconFactory,
  BaseGameSkuIconFactory,
  BigRewardIconFactory,
  CollectiblesFormulaIconFactory,
  CraftingPackageIconFactory,
  DescribedItemIconFactory,
  ExternalBonusGameIconFactory,
  ItemIconFactory,
  PaymentPageIconFactory,
  PetAccessoryIconFactory,
  PlainBenefitIconsFactory,
  PlainIconFactory,
} from './icons/iconFactories';
import {
  IBigRewardIconFactory,
  IDescribedItemIconFactory,
  IFormulaBuilder,
  IFormulaDescribedItemIconFactory,
  IFormulaIconFactory,
  IItemIconFactory,
  IPaymentPageIconFactory,
  IPlainIconFactory,
  IPurchasePopupIconFactory,
  IQuestCenterRewardIconFactory,
  IRewardAreaIconFactory,
  IRewardIconBuilder,
  ITooltipContentFactory,
} from './icons/iconKinds';
import { RewardIconBuilder } from './icons/RewardIconBuilder';
import { IRewardsReader, IRewardsReaderTransaction } from './IRewardsReader';
import { IRewardAwaiter, RewardAwaiter, RewardMessageQueue } from './RewardMessageQueue';
import { RewardsReader, RewardsReaderTransaction } from './RewardsReader';
import { ISkuDataProvider, PowerPlaySkuDataProvider } from './SkuDataProviderBase';
import { BenefitIconConfigProvider, RewardsAssetsProviderErrorHandler } from './texts/BenefitIconConfigProvider';
import {
  ChestSkuDescriptionFactory,
  CraftingBoxSkuDescriptionFactory,
  ExtraPrizeSkuDescriptionFactory,
  ISkuDescriptionFactory,
  JokerChestSkuDescriptionFactory,
  PlayAfterPurchaseSkuDescriptionFactory,
  SkuDescriptionBuilder,
  type SkuDescriptionFactoryBase,
} from './texts/skuDescriptions';

/** Each kind of icon, with the factory that draws the SKUs which no other serves. */
const kinds = [
  [IPlainIconFactory, PlainIconFactory],
  [IFormulaIconFactory, BaseFormulaIconFactory],
  [IBigRewardIconFactory, BigRewardIconFactory],
  [IPaymentPageIconFactory, PaymentPageIconFactory],
  [ITooltipContentFactory, BenefitTooltipContentFactory],
  [IPurchasePopupIconFactory, ItemIconFactory],
  [IItemIconFactory, ItemIconFactory],
  [IDescribedItemIconFactory, DescribedItemIconFactory],
  [IFormulaDescribedItemIconFactory, DescribedItemIconFactory],
  [IRewardAreaIconFactory, PlainIconFactory],
  [IQuestCenterRewardIconFactory, PlainIconFactory],
] as const;
const behaviors: (new () => IRewardBehaviorController)[] = [
  CartavelBombRewardBehavior,
  ExpressBonusRewardBehavior,
  MegaBonusRewardBehavior,
  SkipMissionCardRewardBehavior,
  XpMultiplierRewardBehavior,
];
const descriptions: (new () => SkuDescriptionFactoryBase)[] = [
  ChestSkuDescriptionFactory,
  CraftingBoxSkuDescriptionFactory,
  ExtraPrizeSkuDescriptionFactory,
  JokerChestSkuDescriptionFactory,
  PlayAfterPurchaseSkuDescriptionFactory,
];

/** Reads, draws and hands over rewards. */
export class RewardsCommonModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(RewardsReader).as(IRewardsReader).singleInstance();
    builder.registerType(RewardsReaderTransaction).as(IRewardsReaderTransaction);
    builder.registerType(PowerPlaySkuDataProvider).as(ISkuDataProvider).singleInstance();
    builder.registerType(RewardAwaiter).as(IRewardAwaiter).singleInstance();
    builder.registerType(RewardMessageQueue).singleInstance();

    builder.registerType(RewardsAssetsProviderErrorHandler).singleInstance();
    builder.registerType(BenefitIconConfigProvider).singleInstance();
    builder.registerType(SkuDescriptionBuilder);
    for (const type of descriptions) builder.registerType(type).as(ISkuDescriptionFactory);

    builder.registerType(PlainBenefitIconsFactory);
    builder.registerType(BaseGameSkuIconFactory).as(IPlainIconFactory);
    builder.registerType(CraftingPackageIconFactory).as(IPlainIconFactory);
    builder.registerType(PetAccessoryIconFactory).as(IPlainIconFactory);
    builder.registerType(CollectiblesFormulaIconFactory).as(IFormulaIconFactory);
    builder.registerType(ExternalBonusGameIconFactory).as(IBigRewardIconFactory).as(IFormulaIconFactory);
    builder.registerType(RewardFormulaBuilder);
    for (const [kind, fallback] of kinds) {
      builder.registerType(RewardIconBuilder, kind, fallback).keyed(IRewardIconBuilder, kind.name);
      builder.registerType(FormulaBuilder, kind).keyed(IFormulaBuilder, kind.name);
    }

    for (const type of behaviors) builder.registerType(type).as(IRewardBehaviorController).singleInstance();
    builder.registerType(ScopedRewardExternalController).as(IRewardExternalController).instancePerLifetimeScope();
    builder.registerType(RewardPlaces).singleInstance();
    builder.registerType(RewardsPresenter).instancePerLifetimeScope();
    builder.registerType(RewardsPrefetcher).singleInstance().autoActivate();
    builder.registerType(UntoldPrizes).singleInstance().autoActivate();
    builder.registerType(UnseenTurns).singleInstance().autoActivate();
  }
}
