import { IPromotionTooltipController } from '#app/topPanel/topPanelFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { PromotionTooltipController } from './PromotionTooltipController';

export class PromotionTooltipsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(PromotionTooltipController).as(IPromotionTooltipController).singleInstance().autoActivate();
  }
}
