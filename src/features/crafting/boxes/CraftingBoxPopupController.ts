import { IStageManager } from '#app/stages/IStageManager';
import { SlotStageBase } from '#app/stages/slot/SlotStageBase';
import { getCurrentViewContext } from '#app/stages/topStage';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { errorPopup } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CraftingResourceItem } from '#framework/api/crafting/CraftingResourcePackage';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { ITutorialController } from '#framework/services/tutorials/ITutorialController';
import type { CraftingBoxTypes, ICraftingBoxPopupController } from '../../common/crafting/craftingBoxes';
import {
  OpenCraftingRequest,
  CraftingBoxOutsideMachinePopupClosedEvent,
  CraftingBoxReceivedEvent,
  CraftingSidePanelEvent,
  craftingWalkthrough,
} from '../craftingMessages';
import { ICraftingDataProvider } from '../data/CraftingDataProvider';
import { CraftingExceptionHandler } from '../data/craftingErrors';
import { CraftingFeatureChecker } from '../data/CraftingFeatureChecker';
import { CraftingBoxResourceInfo, CraftingBoxRewardInfo, getKeyOrId } from '../data/craftingModels';
import { CraftingPopupManager } from '../screen/CraftingPopupManager';
import { CraftingBoxCloseAction } from './craftingBoxModels';

const loadPages = async () => (await import('./CraftingBoxPagesController')).CraftingBoxPagesController;

/** Takes each box that arrives. In a machine the panel beside the reels shows it; elsewhere a popup does. */
export class CraftingBoxPopupController implements ICraftingBoxPopupController {
  readonly handleError = errorPopup(CraftingExceptionHandler);
  private readonly events = inject(IEventAggregator);
  private readonly controllers = inject(IControllerFactory);
  private readonly popups = inject(IPopupQueue);
  private readonly craftingDataProvider = inject(ICraftingDataProvider);
  private readonly craftingFeaturesChecker = inject(CraftingFeatureChecker);
  private readonly craftingPopupManager = inject(CraftingPopupManager);
  private readonly tutorialController = inject(ITutorialController);
  private readonly stageManager = inject.lazy(IStageManager);
  private readonly listening = listens(this, on(CraftingBoxReceivedEvent, this.takeBoxAsync, 'Could not show a box'));

  /** Shows a box that another feature has paid. */
  async showCraftingBoxPopupAsync(
    packageId: number,
    packageType: CraftingBoxTypes,
    resources: readonly CraftingResourceItem[],
  ): Promise<void> {
    const action = await this.controllers
      .createEx(await loadPages(), packageType, resources)
      .withContext(getCurrentViewContext(this.stageManager()))
      .runAsync();
    this.follow(action);
  }

  private async takeBoxAsync(message: CraftingBoxReceivedEvent) {
    const { craftingPopupManager: kitchen, craftingFeaturesChecker } = this;
    const isInMachine = !kitchen.isOpen && this.stageManager().currentStage instanceof SlotStageBase;
    if (isInMachine || (!kitchen.isOpen && !craftingFeaturesChecker.isFeatureEnabledAndReady)) {
      return this.processInsideMachineBoxAnimation(message);
    }
    // The cook shows a new player their first box.
    if (kitchen.isOpen && this.tutorialController.isTutorialAvailable(craftingWalkthrough)) return;
    const { packageType, resourceList, craftsReadyEvent } = message;
    const order = { type: BlockingActionCommandType.Crafting_BoxPopup, overlay: true, notUnique: true };
    const action = kitchen.isOpen
      ? await kitchen.announceAsync(loadPages, packageType, resourceList)
      : await this.popups.openAsync(order, await loadPages(), packageType, resourceList);
    this.events.sendMessage(new CraftingBoxOutsideMachinePopupClosedEvent());
    if (!this.follow(action) && craftsReadyEvent) this.events.sendMessage(craftsReadyEvent);
  }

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
    if (this.craftingFeaturesChecker.isFeatureEnabledAndReady) {
      this.events.sendMessage(new CraftingSidePanelEvent(packageType, triggerType));
    }
    if (craftsReadyEvent) this.events.sendMessage(craftsReadyEvent);
  }

  /** Returns whether the player has chosen to go to the trucks. */
  private follow(action: CraftingBoxCloseAction | undefined) {
    if (action !== CraftingBoxCloseAction.GoToTruck) return false;
    if (!this.craftingPopupManager.isOpen) this.events.sendMessage(new OpenCraftingRequest());
    return true;
  }
}
