import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { PromotionsApi } from '#framework/api/promotions/PromotionsApi';
import { PromotionManager } from '#framework/services/promotions/PromotionManager';
import { ILobbyTopPanel } from '../lobby/ILobbyTopPanel';
import { JackpotTopPanelController } from './jackpot/JackpotTopPanelController';
import { IPromotionHandler } from './promotions/IPromotionHandler';
import { PromotionHandlerChain } from './promotions/PromotionHandlerChain';
import { TenLevelUpBonusPromotionHandler } from './promotions/TenLevelUpBonusPromotionHandler';
import { TopPanelControllerBase } from './TopPanelControllerBase';
import { BoughtXpMultiplier } from './xpBar/BoughtXpMultiplier';
import { ExperienceProgress } from './xpBar/ExperienceProgress';

export class TopPanelModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(TopPanelControllerBase).asSelf().as(ILobbyTopPanel);
    builder.registerType(JackpotTopPanelController);
    builder.registerType(ExperienceProgress).singleInstance();
    builder.registerType(BoughtXpMultiplier).asSelf().singleInstance().autoActivate();
    builder.registerType(PromotionsApi).singleInstance();
    builder.registerType(PromotionManager).singleInstance();
    builder.registerType(PromotionHandlerChain).singleInstance();
    builder.registerType(TenLevelUpBonusPromotionHandler).as(IPromotionHandler).singleInstance();
  }
}
