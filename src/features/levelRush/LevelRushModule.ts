import { IPromotionHandler } from '#app/topPanel/promotions/IPromotionHandler';
import { ILevelRushXpBar } from '#app/topPanel/xpBar/XpBarManager';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ILevelRushService } from '../common/levelRush/ILevelRushService';
import { LevelRushProvider, LevelRushService } from './LevelRushService';
import { LevelRushTooltipChecker } from './LevelRushTooltipChecker';
import { LevelUpBoomPromotionHandler } from './LevelUpBoomPromotionHandler';

export class LevelRushModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LevelRushService).singleInstance();
    builder.registerType(LevelRushTooltipChecker).singleInstance();
    builder.registerType(LevelRushProvider).as(ILevelRushXpBar).as(ILevelRushService).singleInstance();
    builder.registerType(LevelUpBoomPromotionHandler).as(IPromotionHandler).singleInstance();
  }
}
