import type { ICraftingBadgeFactory } from '#app/lobby/icons/badges';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { CraftingFeatureChecker } from '../data/CraftingFeatureChecker';

/** Marks the machines that bring more ingredients. */
export class CraftingBadgeFactory implements ICraftingBadgeFactory {
  private readonly controls = inject(IUiControlFactory);
  private readonly craftingFeatureChecker = inject(CraftingFeatureChecker);

  async createAsync(token?: CancellationToken) {
    if (!this.craftingFeatureChecker.isFeatureEnabled) return undefined;
    const { CraftingBadgeUiControl } = await import('./craftingLobbyControls');
    return (await this.controls.createAndInitializeAsync(CraftingBadgeUiControl, { token })).rootNode;
  }
}
