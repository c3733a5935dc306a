import { IDepositBoxController } from '#app/topPanel/topPanelFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { DepositBoxApi } from './DepositBoxApi';
import { DepositBoxFeatureController } from './DepositBoxFeatureController';
import { DepositBoxFinishCollectVideoUrlProvider } from './DepositBoxFinishCollectVideoUrlProvider';

export class DepositBoxModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(DepositBoxApi).singleInstance();
    builder.registerType(DepositBoxFinishCollectVideoUrlProvider);
    builder.registerType(DepositBoxFeatureController).as(IDepositBoxController);
  }
}
