import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { WidgetEventStreamFactory } from './WidgetEventStreamFactory';
import { WidgetsDataProvider } from './WidgetsDataProvider';

export class SidebarModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(WidgetsDataProvider).singleInstance();
    builder.registerType(WidgetEventStreamFactory).singleInstance();
  }
}
