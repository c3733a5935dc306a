import { CachedGamePassService } from '#app/services/gamePass/CachedGamePassService';
import { GamePassMessageListener } from '#app/services/gamePass/GamePassMessageListener';
import { GamePassService } from '#app/services/gamePass/GamePassService';
import { IGamePassService } from '#app/services/gamePass/IGamePassService';
import { RuleEngineGoalSubscriber } from '#app/services/goals/RuleEngineGoalSubscriber';
import { SoundBgNodeFactory, SoundBgSceneObjectFactory } from '#app/services/soundBgFactories';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { DynamicContentModule } from '#framework/assets/preloading/DynamicContentModule';
import type { MessageListenerBase } from '#framework/services/messaging/MessageListenerBase';
import { SkinableUnitProvider } from '#machines/framework/screen/stage/SkinableUnitProvider';
import { BundlesService } from './bundles/BundlesService';
import { BundleBenefitProvider, MissionRewardBenefitProvider } from './bundles/MissionRewardBenefitProvider';
import { DynamicContentStarter } from './DynamicContentStarter';
import { MilestoneApi } from './milestones/MilestoneApi';
import { MilestoneService } from './milestones/MilestoneService';
import { DynamicPaymentPageService } from './payments/DynamicPaymentPageService';
import { EmptyPostPaymentFlow, IPostPaymentFlow } from './payments/IPostPaymentFlow';
import { CompositePurchaseFlowValidator, CompositePurchaseValidator } from './payments/purchaseValidators';
import { PaymentPageTooltipProvider } from './payments/tooltips/PaymentPageTooltipProvider';
import { TooltipPaymentPageController } from './payments/tooltips/TooltipPaymentPageController';
import { RatioResourceMetadataResolver } from './scene/sceneMetadata';
import { ComponentContextResolver } from './services/ComponentContextResolver';
import { PreviousSessionAnrFlag } from './services/PreviousSessionAnrFlag';
import { UiEventSyncService } from './services/UiEventSyncService';
import { ExpirationTimeNotifier } from './time/ExpirationTimeNotifier';
import {
  LaunchPopupImpressionTracker,
  SessionActionsManager,
  ShownTypesRegistry,
  TooltipRequiredState,
} from './tutorials/hints';
import { SyncPageProvider, TutorialPageProvider } from './tutorials/pageProviders';

const services: (new () => object)[] = [
  BundleBenefitProvider,
  BundlesService,
  DynamicPaymentPageService,
  ExpirationTimeNotifier,
  GamePassService,
  LaunchPopupImpressionTracker,
  MilestoneApi,
  MilestoneService,
  MissionRewardBenefitProvider,
  PaymentPageTooltipProvider,
  SessionActionsManager,
  ShownTypesRegistry,
  SkinableUnitProvider,
  SoundBgNodeFactory,
  SoundBgSceneObjectFactory,
  TooltipRequiredState,
  UiEventSyncService,
];
/** Each user gets one of its own, which works in the user's scope. */
const helpers: (new () => object)[] = [
  ComponentContextResolver,
  CompositePurchaseFlowValidator,
  CompositePurchaseValidator,
  RatioResourceMetadataResolver,
  SyncPageProvider,
  TooltipPaymentPageController,
  TutorialPageProvider,
];
const pushListeners: (new () => MessageListenerBase)[] = [GamePassMessageListener, RuleEngineGoalSubscriber];

/** The services that most features stand on. A feature's headless test names it before its own module. */
export class FeatureKitModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new DynamicContentModule());
    for (const type of services) builder.registerType(type).singleInstance();
    for (const type of helpers) builder.registerType(type);
    for (const type of pushListeners) {
      builder
        .registerType(type)
        .singleInstance()
        .autoActivate()
        .onActivated((listener) => listener.subscribe());
    }
    builder.registerType(DynamicContentStarter).singleInstance().autoActivate();
    builder.registerType(CachedGamePassService).asSelf().as(IGamePassService).singleInstance().autoActivate();
    builder.registerType(EmptyPostPaymentFlow).as(IPostPaymentFlow).preserveExistingDefaults();
    builder.registerInstance(PreviousSessionAnrFlag.SHARED_INSTANCE);
  }
}
