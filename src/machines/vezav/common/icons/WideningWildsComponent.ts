import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IRunnableSlotComponent } from '../../../framework/core/components/ISlotComponent';
import { SlotComponentBase } from '../../../framework/core/components/SlotComponentBase';
import { SpinResponseFeatureExtensions } from '../../../framework/net/features/SpinResponseFeatureExtensions';
import { StickyWildEntityManager } from '../../../framework/reels/icons/StickyWildEntityManager';
import { iconIdsOf, iconsOnReels } from '../../../framework/wins/presentation/winCells';
import { settleDynamicIcons } from './dynamicIcons';

/** A wild that has landed alone expands, and then fills its reel. The rule is `wildReels` with `grows`. */
export class WideningWildsComponent extends SlotComponentBase implements IRunnableSlotComponent {
  override initialize() {
    settleDynamicIcons(this.machineEnvironment.reelEngine, this.currentResponse);
  }

  async run(token: CancellationToken) {
    const { reelEngine, slotParams } = this.machineEnvironment;
    if (!SpinResponseFeatureExtensions.getDynamicIconIndexes(this.currentResponse).length) return;
    const wilds = iconsOnReels(this.currentResponse.viewReels, iconIdsOf(slotParams.wildIcons));
    await this.runActionAsync(StickyWildEntityManager.getIconsAnimation(reelEngine, wilds, 'expand'), token);
    const grown = settleDynamicIcons(reelEngine, this.currentResponse);
    await this.runActionAsync(StickyWildEntityManager.getIconsAnimation(reelEngine, grown, 'transition'), token);
  }
}
