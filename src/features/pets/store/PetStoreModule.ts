import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IPetToasterLauncher } from '#machines/framework/screen/stage/slotFeatures';
import { IRewardBehaviorController } from '../../common/rewards/behaviors/IRewardExternalController';
import { IPlaysTurns } from '../../common/turns/UnseenTurns';
import { PetBubbleChatDataProvider } from '../chat/PetBubbleChatDataProvider';
import { PetToasterLauncher, ToastActionQueue } from '../toaster/PetToasterLauncher';
import { PetWashMeBubblesAnimationController } from '../washMe/PetWashMeBubblesAnimationController';
import { PetWashMeCooldownController } from '../washMe/PetWashMeCooldownController';
import { PetWashMeDataProvider } from '../washMe/PetWashMeDataProvider';
import { PetWashMePaymentPageTriggers } from '../washMe/PetWashMePaymentPageTriggers';
import { PetWashMeVault } from '../washMe/PetWashMeVault';
import { PetPaidSpins } from '../wheel/PetPaidSpins';
import { PetAccessoryApi } from './PetAccessoryApi';
import { PetAccessoryDressingDesigner } from './PetAccessoryDressingDesigner';
import {
  PetAccessoryPurchaseListener,
  PetAccessoryRewardBehavior,
  PetAccessoryService,
  PetStorePageItemsManager,
} from './petAccessoryServices';
import { PetPaymentPagesLauncher } from './PetPaymentPagesLauncher';
import { PetGamePassTriggersManager, PetSweetPassPaymentPageTriggers } from './PetSweetPassPaymentPageTriggers';
import { PetWheelRespinPaymentPageManager } from './PetWheelRespinPaymentPageManager';

export class PetStoreModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(PetAccessoryApi).singleInstance();
    builder.registerType(PetAccessoryService).singleInstance();
    builder.registerType(PetAccessoryPurchaseListener).singleInstance().autoActivate();
    builder.registerType(PetAccessoryRewardBehavior).as(IRewardBehaviorController);
    builder.registerType(PetAccessoryDressingDesigner);
    builder.registerType(PetStorePageItemsManager);
    builder.registerType(PetWheelRespinPaymentPageManager).singleInstance();
    builder.registerType(PetPaidSpins).singleInstance().autoActivate();
    builder.registerType(PetPaymentPagesLauncher).singleInstance().autoActivate();
    builder.registerType(PetGamePassTriggersManager).singleInstance();
    builder.registerType(PetSweetPassPaymentPageTriggers).singleInstance().autoActivate();

    builder.registerType(PetBubbleChatDataProvider).singleInstance();
    builder.registerType(ToastActionQueue).singleInstance();
    builder.registerType(PetToasterLauncher).asSelf().as(IPetToasterLauncher).singleInstance().autoActivate();

    builder.registerType(PetWashMeDataProvider).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(PetWashMePaymentPageTriggers).singleInstance();
    builder.registerType(PetWashMeBubblesAnimationController).singleInstance();
    builder.registerType(PetWashMeCooldownController).singleInstance().autoActivate();
    builder.registerType(PetWashMeVault).singleInstance().autoActivate();
  }
}
