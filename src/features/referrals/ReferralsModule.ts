import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ReferralsErrorLogger } from './ReferralsErrorLogger';

export class ReferralsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ReferralsErrorLogger);
  }
}
