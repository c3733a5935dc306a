import { errorPopup } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { CraftingScreenSources } from '#framework/enums/CraftingScreenSources';
import { FeatureType } from '#framework/enums/FeatureType';
import { BlockingActionQueue } from '#framework/services/blocking/BlockingActionQueue';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { OpenCraftingRequest, CraftingCraftsReadyToPrepareEvent } from '../craftingMessages';
import { CraftingPages } from '../data/craftingEnums';
import { CraftingExceptionHandler } from '../data/craftingErrors';
import { CraftingFeatureChecker } from '../data/CraftingFeatureChecker';
import { getKeyOrId } from '../data/craftingModels';
import { CraftingFlowHandler } from '../screen/CraftingFlowHandler';
import { ICraftingPageLauncher } from '../screen/CraftingPageLauncher';

/** Tells of a dish that can be cooked now, once the player has left the machine. A customer's dish comes first. */
export class CraftReadyAnnouncer {
  readonly handleError = errorPopup(CraftingExceptionHandler);
  private readonly features = inject(IFeaturesChecker);
  private readonly popups = inject(IPopupQueue);
  private readonly queue = inject(BlockingActionQueue);
  private readonly events = inject(IEventAggregator);
  private readonly flowHandler = inject(CraftingFlowHandler);
  private readonly craftingPageLauncher = inject(ICraftingPageLauncher);
  private readonly craftingFeatureChecker = inject(CraftingFeatureChecker);
  private readonly listening = listens(
    this,
    on(CraftingCraftsReadyToPrepareEvent, this.announceAsync, 'Could not tell of a dish'),
  );

  private async announceAsync(message: CraftingCraftsReadyToPrepareEvent) {
    if (!this.craftingFeatureChecker.isFeatureEnabledAndReady) return;
    // A new player has enough to learn on the first-time path.
    if (this.features.isEnabled(FeatureType.FtuePath)) return;
    const [ordered] = await this.flowHandler.getReadyOrderedCrafts(message);
    const craft = ordered ?? message.readyCrafts[0];
    if (!craft) return;
    const { CraftReadyPopupController } = await import('./CraftReadyPopupController');
    const order = {
      type: BlockingActionCommandType.Crafting_ReadyPopup,
      deferredInActiveMachine: true,
      isCompleted: () => this.craftingPageLauncher.isCraftingOpen,
    };
    if (!(await this.popups.openAsync(order, CraftReadyPopupController, craft, !!ordered))) return;
    const { OrderedCraftReadyPopup, SingleCraftReadyPopup } = CraftingScreenSources;
    const source = ordered ? OrderedCraftReadyPopup : SingleCraftReadyPopup;
    // The kitchen still has to load, and whatever waits in the queue would open before it.
    using _ = this.queue.openPage();
    await this.events.sendMessageAsync(
      new OpenCraftingRequest(source, CraftingPages.Craft, getKeyOrId(craft.key, craft.id)),
    );
  }
}
