import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IAdvertisingWheelManager } from '../common/lobbyPanel/sidePanelGuests';
import { AdvertisingApi, AdvertisingService } from './AdvertisingService';
import { AdvertisingWheelManager } from './AdvertisingWheelManager';

export class AdvertisingWheelModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(AdvertisingApi).singleInstance();
    builder.registerType(AdvertisingService).singleInstance();
    builder.registerType(AdvertisingWheelManager).as(IAdvertisingWheelManager).externallyOwned();
  }
}
