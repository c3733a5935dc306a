import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { CraftingBoxReceivedEvent, CraftingSidePanelEvent } from '../craftingMessages';
import { ICraftingDataProvider } from '../data/CraftingDataProvider';
import { CraftingFeatureChecker } from '../data/CraftingFeatureChecker';
import { CraftingBoxResourceInfo, CraftingBoxRewardInfo, getKeyOrId } from '../data/craftingModels';

/** Takes each box that arrives: the panel beside the reels shows it, and then the dishes that it has completed are told. */
export class CraftingBoxPopupController {
  private readonly events = inject(IEventAggregator);
  private readonly craftingDataProvider = inject(ICraftingDataProvider);
  private readonly craftingFeaturesChecker = inject(CraftingFeatureChecker);
  private readonly listening = listens(this, on(CraftingBoxReceivedEvent, this.processInsideMachineBoxAnimation));

  processInsideMachineBoxAnimation(message: CraftingBoxReceivedEvent) {
    const { packageId, packageType, resourceList, triggerType, craftsReadyEvent } = message;
    this.craftingDataProvider.craftingBoxRewardInfo = new CraftingBoxRewardInfo(
      packageId,
      packageType,
      resourceList.map(
        ({ key, id, isNew, isSpecial, count, rarity }) =>
          new CraftingBoxResourceInfo(getKeyOrId(key, id), isNew, isSpecial, count, rarity),
      ),
    );
    if (this.craftingFeaturesChecker.isFeatureEnabledAndReady)
      this.events.sendMessage(new CraftingSidePanelEvent(packageType, triggerType));
    if (craftsReadyEvent) this.events.sendMessage(craftsReadyEvent);
  }
}
