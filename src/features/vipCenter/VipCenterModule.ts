import { IVipCenterDuringLoginController } from '#app/stages/IVipCenterDuringLoginController';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ITabButtonFactory, tabButtonFactory, UserCenterTabButtonType } from '../common/bottomPanel/tabButtons';
import { CachedImageProvider } from './CachedImageProvider';
import { VipCenterDataProvider } from './data/VipCenterDataProvider';
import { VipCenterFeatureChecker, VipCenterGate } from './data/VipCenterFeatureChecker';
import { VipCenterScrollItemHandler } from './data/VipCenterScrollItemHandler';
import { VipCenterDuringLoginActionKeeper } from './duringLogin/VipCenterDuringLoginActionKeeper';
import { VipCenterDuringLoginController } from './duringLogin/VipCenterDuringLoginController';
import { VipCenterEventStream } from './VipCenterEventStream';
import { VipCenterErrorsEventStream, VipCenterExceptionHandler } from './VipCenterExceptionHandler';
import { VipCenterLauncher } from './VipCenterLauncher';

class VipCenterTabButtonFactory extends tabButtonFactory(
  UserCenterTabButtonType.VipCenter,
  VipCenterGate,
  async () => (await import('./screen/VipCenterTabButtonController')).VipCenterTabButtonController,
) {}

export class VipCenterModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(CachedImageProvider);
    builder.registerType(VipCenterErrorsEventStream).singleInstance();
    builder.registerType(VipCenterExceptionHandler).singleInstance();
    builder.registerType(VipCenterEventStream).singleInstance();
    builder.registerType(VipCenterGate).singleInstance();
    builder.registerType(VipCenterFeatureChecker).singleInstance();
    builder.registerType(VipCenterDataProvider).singleInstance();
    builder.registerType(VipCenterScrollItemHandler).singleInstance();
    builder.registerType(VipCenterDuringLoginActionKeeper).singleInstance();
    builder.registerType(VipCenterDuringLoginController).as(IVipCenterDuringLoginController).externallyOwned();
    builder.registerType(VipCenterLauncher).singleInstance().autoActivate();
    builder.registerType(VipCenterTabButtonFactory).as(ITabButtonFactory);
  }
}
