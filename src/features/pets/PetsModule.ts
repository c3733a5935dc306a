import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IDynamicAssetsInfoProvider } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { IDynamicAssetContentParser } from '#framework/assets/preloading/IDynamicAssetContentParser';
import { IPetButtonSource } from '../common/bottomPanel/buttonSources';
import { IPetFeatureAndAssetsChecker } from '../common/inApp/inAppServices';
import { IRewardBehaviorController } from '../common/rewards/behaviors/IRewardExternalController';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { PetContentParser } from './art/PetContentParser';
import { PetDynamicAssetsInfoProvider } from './art/PetDynamicAssetsInfoProvider';
import { PetDynamicAssetsProvider } from './art/PetDynamicAssetsProvider';
import { PetApi } from './data/PetApi';
import { PetButtonSource } from './data/PetButtonSource';
import { PetClubProgressProvider } from './data/PetClubProgressProvider';
import {
  PetAccessoriesFeatureChecker,
  PetFeatureAndAssetsChecker,
  PetFeaturesChecker,
} from './data/petFeatureCheckers';
import { PetMessageListener } from './data/PetMessageListener';
import {
  PetAssetNameReader,
  PetFeatureNameProvider,
  PetLocalStorage,
  PetMilestoneUserSettingsManager,
  PetPromoNameReader,
  PetVersionProvider,
} from './data/petNames';
import { PetProgressBoostBehavior } from './data/PetProgressBoostBehavior';
import { PetsLauncher } from './PetsLauncher';

export class PetsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(PetApi).singleInstance();
    builder.registerType(PetClubProgressProvider).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(PetMessageListener).singleInstance().autoActivate();
    builder.registerType(PetProgressBoostBehavior).as(IRewardBehaviorController);
    builder.registerType(PetVersionProvider).singleInstance();
    builder.registerType(PetFeatureNameProvider).singleInstance();
    builder.registerType(PetPromoNameReader).singleInstance();
    builder.registerType(PetAssetNameReader).singleInstance();
    builder.registerType(PetLocalStorage).singleInstance();
    builder.registerType(PetMilestoneUserSettingsManager).singleInstance();
    builder.registerType(PetFeaturesChecker).singleInstance();
    builder.registerType(PetAccessoriesFeatureChecker).singleInstance();
    builder.registerType(PetFeatureAndAssetsChecker).as(IPetFeatureAndAssetsChecker).singleInstance();
    builder.registerType(PetButtonSource).as(IPetButtonSource).singleInstance();
    builder.registerType(PetsLauncher).singleInstance().autoActivate();
    builder.registerType(PetDynamicAssetsProvider);
    builder.registerType(PetDynamicAssetsInfoProvider).as(IDynamicAssetsInfoProvider).singleInstance();
    builder.registerType(PetContentParser).as(IDynamicAssetContentParser);
  }
}
