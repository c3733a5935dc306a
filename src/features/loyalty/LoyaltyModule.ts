import { IQlmController } from '#app/services/IQlmController';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { QlmController } from './QlmController';
import { QlmLocalSettings } from './QlmLocalSettings';
import { QlmWidget } from './QlmWidget';

export class LoyaltyModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(QlmWidget).singleInstance();
    builder.registerType(QlmLocalSettings).singleInstance();
    builder.registerType(QlmController).as(IQlmController).singleInstance().autoActivate();
  }
}
