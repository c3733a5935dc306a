import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { PetAccessoryDressingDesigner, PetAccessoryService } from './petAccessoryServices';
import { PetWheelRespinPaymentPageManager } from './PetWheelRespinPaymentPageManager';

export class PetStoreModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(PetAccessoryService).singleInstance();
    builder.registerType(PetAccessoryDressingDesigner);
    builder.registerType(PetWheelRespinPaymentPageManager).singleInstance();
  }
}
