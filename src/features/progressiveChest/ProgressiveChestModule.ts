import { Module, type ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { ICollectiblesAlbumSettingsController } from '../common/album/albumServices';
import { widgetFactory, IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../common/sidebar/WidgetEnabledChecker';
import {
  ProgressiveChestDataProvider,
  ProgressiveChestMessageListener,
  ProgressiveChestUserSettingsManager,
} from './ProgressiveChestDataProvider';

class ProgressiveChestWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.ProgressiveChest, {
  all: [FeatureType.ProgressiveChestFeature],
}) {
  private readonly album = inject.optional(ICollectiblesAlbumSettingsController);

  override isEnabled() {
    return super.isEnabled() && !!this.album?.isAlbumEnabled;
  }
}
class ProgressiveChestWidgetControllerFactory extends widgetFactory(
  ProgressiveChestWidgetEnabledChecker,
  async () => (await import('./ProgressiveChestWidgetController')).ProgressiveChestWidgetController,
) {}

export class ProgressiveChestModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ProgressiveChestDataProvider).singleInstance();
    builder.registerType(ProgressiveChestMessageListener).singleInstance();
    builder.registerType(ProgressiveChestUserSettingsManager).singleInstance();
    builder.registerType(ProgressiveChestWidgetControllerFactory).as(IWidgetFactory);
  }
}
