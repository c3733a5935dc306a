import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { CachedImageProvider } from './CachedImageProvider';
import { VipCenterErrorsEventStream, VipCenterExceptionHandler } from './VipCenterExceptionHandler';

export class VipCenterModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(CachedImageProvider);
    builder.registerType(VipCenterErrorsEventStream).singleInstance();
    builder.registerType(VipCenterExceptionHandler).singleInstance();
  }
}
