import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { widgetFactory } from '../../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../../common/sidebar/WidgetEnabledChecker';
import { ICraftingDataProvider } from '../data/CraftingDataProvider';
import { CraftingFeatureChecker } from '../data/CraftingFeatureChecker';

export class CraftingWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.Crafting, {
  all: [FeatureType.Crafting],
}) {
  private readonly data = inject(ICraftingDataProvider);
  override readonly changed = this.data.changed;
  private readonly craftingFeatureChecker = inject(CraftingFeatureChecker);

  /** The player's trucks must be known. */
  override isEnabled() {
    const { isAssetsReady } = this.craftingFeatureChecker;
    return super.isEnabled() && isAssetsReady && this.craftingFeatureChecker.isFeatureEnabledWithState();
  }

  override async ensureReadAsync() {
    if (super.isEnabled() && !this.data.isStateKnown) await this.data.refreshUserStateAsync();
  }
}
export class CraftingWidgetControllerFactory extends widgetFactory(
  CraftingWidgetEnabledChecker,
  async () => (await import('./CraftingWidgetController')).CraftingWidgetController,
) {}
