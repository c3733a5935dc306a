import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { GenericPaymentPageHost } from './GenericPaymentPageHost';

export class GenericPaymentPageModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(GenericPaymentPageHost).externallyOwned();
  }
}
