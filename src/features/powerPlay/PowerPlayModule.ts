import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IDynamicAssetsInfoProvider } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { ISlotPowerPlay } from '#machines/framework/screen/stage/slotFeatures';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { PowerPlayMessageListener } from './PowerPlayMessageListener';
import { PowerPlayService } from './PowerPlayService';
import {
  PowerPlayAssetsChecker,
  PowerPlayDynamicAssetsInfoProvider,
  PowerPlayFeatureReadyController,
  PowerPlayWidgetControllerFactory,
} from './powerPlayServices';
import { PowerPlaySkinApplier } from './PowerPlaySkinApplier';
import { PowerPlayPopupLauncher, SlotPowerPlay } from './SlotPowerPlay';

export class PowerPlayModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(PowerPlayDynamicAssetsInfoProvider).as(IDynamicAssetsInfoProvider).singleInstance();
    builder.registerType(PowerPlayAssetsChecker).singleInstance();
    builder.registerType(PowerPlayFeatureReadyController).singleInstance();
    builder.registerType(PowerPlayService).singleInstance().autoActivate();
    builder
      .registerType(PowerPlayMessageListener)
      .singleInstance()
      .autoActivate()
      .onActivated((listener) => listener.subscribe());
    builder.registerType(PowerPlaySkinApplier).singleInstance();
    builder.registerType(PowerPlayPopupLauncher).singleInstance().autoActivate();
    builder.registerType(SlotPowerPlay).as(ISlotPowerPlay).singleInstance();
    builder.registerType(PowerPlayWidgetControllerFactory).as(IWidgetFactory);
  }
}
