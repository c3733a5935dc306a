import { CachedGamePassService } from '#app/services/gamePass/CachedGamePassService';
import { GamePassMessageListener } from '#app/services/gamePass/GamePassMessageListener';
import { GamePassService } from '#app/services/gamePass/GamePassService';
import { IGamePassService } from '#app/services/gamePass/IGamePassService';
import { RuleEngineGoalSubscriber } from '#app/services/goals/RuleEngineGoalSubscriber';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { DynamicContentModule } from '#framework/assets/preloading/DynamicContentModule';
import type { MessageListenerBase } from '#framework/services/messaging/MessageListenerBase';
import { SkinableUnitProvider } from '#machines/framework/screen/stage/SkinableUnitProvider';
import { BundlesService } from './bundles/BundlesService';
import { DynamicContentStarter } from './DynamicContentStarter';
import { MilestoneApi } from './milestones/MilestoneApi';
import { MilestoneService } from './milestones/MilestoneService';
import { EmptyPostPaymentFlow, IPostPaymentFlow } from './payments/IPostPaymentFlow';
import { CompositePurchaseFlowValidator } from './payments/purchaseValidators';
import { PaymentPageTooltipProvider } from './payments/tooltips/PaymentPageTooltipProvider';
import { TooltipPaymentPageController } from './payments/tooltips/TooltipPaymentPageController';
import { SessionActionsManager } from './tutorials/hints';

const services: (new () => object)[] = [
  BundlesService,
  GamePassService,
  MilestoneApi,
  MilestoneService,
  PaymentPageTooltipProvider,
  SessionActionsManager,
  SkinableUnitProvider,
];
/** Each user gets one of its own, which works in the user's scope. */
const helpers: (new () => object)[] = [CompositePurchaseFlowValidator, TooltipPaymentPageController];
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
  }
}
