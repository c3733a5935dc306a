import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ISlotSkins } from '#machines/framework/screen/stage/slotFeatures';
import {
  ISkinAssetsProvider,
  ISkinNameProvider,
  ISkinSpinUnlockedService,
  ISkuBoxService,
} from '../common/benefits/benefitSources';
import { IRewardBehaviorController } from '../common/rewards/behaviors/IRewardExternalController';
import { ISkinApplier } from '../common/skins/SkinApplierBase';
import { SkinSpinApi } from './data/SkinSpinApi';
import { SkinSpinErrorsEventStream } from './data/skinSpinErrors';
import { SkinSpinRewardBehavior, SkinSpinService } from './data/SkinSpinService';
import {
  SkinApplier,
  SkinAssetsProvider,
  SkinNameProvider,
  SkinSpinAssetsChecker,
  SkinSpinUnlockedService,
  SkuBoxService,
  SlotSkins,
} from './skinServices';

export class SkinsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SkinSpinApi).singleInstance();
    builder.registerType(SkinSpinErrorsEventStream).singleInstance();
    builder.registerType(SkinSpinService).singleInstance();
    builder.registerType(SkinSpinAssetsChecker).singleInstance();
    builder.registerType(SkinSpinUnlockedService).asSelf().as(ISkinSpinUnlockedService).singleInstance();
    builder.registerType(SkinApplier).asSelf().as(ISkinApplier).singleInstance();
    builder.registerType(SlotSkins).as(ISlotSkins).singleInstance();
    builder.registerType(SkinNameProvider).as(ISkinNameProvider).singleInstance();
    builder.registerType(SkinAssetsProvider).as(ISkinAssetsProvider).singleInstance();
    builder.registerType(SkuBoxService).as(ISkuBoxService).singleInstance();
    builder.registerType(SkinSpinRewardBehavior).as(IRewardBehaviorController).singleInstance();
  }
}
