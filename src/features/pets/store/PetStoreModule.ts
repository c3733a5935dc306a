import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import {
  PetAccessoryDressingDesigner,
  PetAccessoryService,
  PetWheelRespinPaymentPageManager,
} from './petAccessoryServices';

export class PetStoreModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(PetAccessoryService).singleInstance();
    builder.registerType(PetAccessoryDressingDesigner);
    builder.registerType(PetWheelRespinPaymentPageManager).singleInstance();
  }
}
