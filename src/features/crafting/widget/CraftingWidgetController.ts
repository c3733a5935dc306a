import { handles, on } from '#core/bus/handles';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { messageOf } from '#core/errors';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { guardAsync, whenAll } from '#core/tasks/tasks';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { CraftingScreenSources } from '#framework/enums/CraftingScreenSources';
import { CraftingWidgetActionType, CraftingWidgetActionTypeTools } from '#framework/enums/CraftingWidgetActionType';
import { CraftResourceAssetTypes } from '#framework/enums/CraftResourceAssetTypes';
import { FeatureType } from '#framework/enums/FeatureType';
import { WidgetState } from '#framework/enums/WidgetState';
import { CraftingFlyingItemsUiControl } from '../../common/sidebar/flying/CraftingFlyingItemsUiControl';
import { CraftingWidgetFlyingAnimationParams } from '../../common/sidebar/flying/WidgetFlyingAnimation';
import { widgetController } from '../../common/sidebar/WidgetControllerBase';
import { WidgetSidebarPanelShownEvent } from '../../common/sidebar/widgetMessages';
import { ICraftingDynamicAssetsProvider } from '../art/CraftingDynamicAssetsProvider';
import {
  OpenCraftingRequest,
  CraftingBoosterExpiredEvent,
  CraftingSidePanelEvent,
  RefreshCurrentCraftItemEvent,
  ResourcePopupBuyFromSidePanelInsideMachine,
  TipJarFinishedEvent,
} from '../craftingMessages';
import { ICraftingClientEventStream } from '../data/CraftingClientEventStream';
import { ICraftingDataProvider } from '../data/CraftingDataProvider';
import { CraftingPages, CraftItemCompletionStates } from '../data/craftingEnums';
import { CraftingFeatureChecker } from '../data/CraftingFeatureChecker';
import { ICraftingItemModelService } from '../data/CraftingItemModelService';
import { type CraftingBoxResourceInfo, CraftItemModel } from '../data/craftingModels';
import { ICraftingTopItemSetOnWidgetService } from '../data/craftingServices';
import { ICraftingBoosterService } from '../points/CraftingBoosterService';
import { CraftingWidgetProgressBarUiControl, CraftingWidgetUiControl } from './craftingWidgetControls';
import { CraftingWidgetToasterController } from './CraftingWidgetToasterController';

const defaultDuration = 30;
const shownDishes = 3;

/** The kitchen in the sidebar: how near the next dishes are, and each box that arrives. */
export class CraftingWidgetController extends widgetController({ view: CraftingWidgetUiControl }) {
  override readonly handle = handles(
    this,
    on(
      RefreshCurrentCraftItemEvent,
      (message) => this.updateCraftingDishesOnAsync('RefreshCurrentCraftItemEvent', message),
      refreshFailed('RefreshCurrentCraftItemEvent'),
    ),
    on(
      ResourcePopupBuyFromSidePanelInsideMachine,
      (message) => this.updateCraftingDishesOnAsync('ResourcePopupBuyFromSidePanelInsideMachine', message),
      refreshFailed('ResourcePopupBuyFromSidePanelInsideMachine'),
    ),
    on(CraftingSidePanelEvent, this.showBoxAsync, refreshFailed('CraftingSidePanelEvent')),
    on(TipJarFinishedEvent, this.handleTipJarFinishedEvent, refreshFailed('TipJarFinishedEvent')),
    on(CraftingBoosterExpiredEvent, () => this.widgetUiControl?.hideBooster()),
    on(
      WidgetSidebarPanelShownEvent,
      this.handleWidgetSidebarPanelShownEvent,
      refreshFailed('WidgetSidebarPanelShownEvent'),
    ),
  );
  private readonly craftingDataProvider = inject(ICraftingDataProvider);
  private readonly craftingFeatureChecker = inject(CraftingFeatureChecker);
  private readonly craftingBoosterService = inject(ICraftingBoosterService);
  private readonly craftingItemModelService = inject(ICraftingItemModelService);
  private readonly craftingClientEventStream = inject(ICraftingClientEventStream);
  private readonly dynamicAssetsProvider = this.owns(inject(ICraftingDynamicAssetsProvider));
  private readonly craftingTopItem = inject(ICraftingTopItemSetOnWidgetService);
  private readonly widgetLock = this.owns(new LockWithCancellation());
  private readonly toasterLock = this.owns(new LockWithCancellation());
  private toaster: CraftingWidgetToasterController | undefined;
  private progressBar: CraftingWidgetProgressBarUiControl | undefined;
  private boxTimer: GameTimer | undefined;
  private readyToPrepareDishExists = false;
  private widgetIsBox = false;
  private showsBubble = false;

  protected override async onInitializeInternalAsync() {
    this.widgetEventStream.widgetInfo('Initializing crafting widget on OnInitializeInternalAsync');
    if (this.assetsAvailable) {
      await this.buildWidgetAsync();
    } else {
      await this.waitForRemoteAssetsDownloadAsync();
      const tell = (text: string) => this.widgetEventStream.widgetInfo(`${text} on PackageGroupReady`);
      await guardAsync(this, 'Could not update crafting widget content on PackageGroupReady', () =>
        this.buildWidgetAsync(tell),
      );
    }
  }

  private async buildWidgetAsync(tell?: (text: string) => void) {
    tell?.('Try initialize crafting widget');
    await this.dynamicAssetsProvider.prepareCraftingAssetsAsync(this.disposeToken);
    await this.initializeCraftingWidgetLockedAsync();
    tell?.('Try set initial state for crafting widget');
    // The widget is of use without its logo too.
    await guardAsync(this.log, 'Could not set the initial state of the crafting widget', () =>
      this.setWidgetInitialStateAsync(),
    );
    const { started } = this.craftingBoosterService;
    this.owns(started.add(this.handleWidgetSidebarPanelShownEvent, this, 'Could not show the booster'));
    tell?.('Init ended for crafting widget');
  }

  private async initializeCraftingWidgetLockedAsync() {
    using _ = await this.widgetLock.lockAsync(this.disposeToken);
    this.widgetEventStream.widgetInfo('Initializing crafting widget on InitializeCraftingWidgetLockedAsync');
    await this.initializeWidgetUiControlAsync();
    await this.craftingBoosterService.initializeCraftingBoosterServiceAsync();
    await this.initializeToasterAsync();
    await this.initializeProgressBarAsync();
    await this.updateCraftingDishesLockedAsync();
    await this.enterSidebarAsync();
  }

  private async setWidgetInitialStateAsync() {
    const { toaster, widgetUiControl: control } = this;
    if (!control || !toaster || this.widgetState !== WidgetState.Active || !(await this.setInitialImageAsync())) return;
    this.widgetEventStream.widgetInfo('Set widget initial state on SetWidgetInitialStateAsync');
    control.setInitialWidgetState();
    await toaster.setMealsState();
    await this.handleWidgetSidebarPanelShownEvent();
  }

  private async setInitialImageAsync() {
    const { disposeToken: token, dynamicAssetsProvider: assets } = this;
    const url = await assets.getCraftingLogoImageUrlAsync(token);
    return this.loadImageHelper.loadImageAsync(this.view.nodes.truckHolder, url ?? '', token, true);
  }

  private async initializeToasterAsync() {
    if (this.toaster) return;
    this.widgetEventStream.widgetInfo('Initializing crafting widget toaster on InitializeToasterAsync');
    const builder = this.controllerFactory.createEx<void, [], CraftingWidgetToasterController>(
      CraftingWidgetToasterController,
    );
    this.toaster = await builder.withCanvas(this.view.toasterContainer).buildAsync(this.disposeToken);
    this.view.takeToaster(this.toaster.control);
    this.addController(this.toaster);
  }

  private async initializeProgressBarAsync() {
    if (this.progressBar) return;
    this.widgetEventStream.widgetInfo('Initializing progress bar for crafting widget on InitializeProgressBarAsync');
    const place = { parent: this.view.progressBarContainer, token: this.disposeToken };
    this.progressBar = await this.controls.createAndInitializeAsync(CraftingWidgetProgressBarUiControl, place);
    this.progressBar.show();
  }

  protected override onSubscribe() {
    this.view.checkButtonClicked.add(this.openCrafting, this);
    this.view.prepareButtonClicked.add(this.openCrafting, this);
  }

  protected override onUnsubscribe() {
    this.widgetUiControl?.checkButtonClicked.remove(this.openCrafting, this);
    this.widgetUiControl?.prepareButtonClicked.remove(this.openCrafting, this);
  }

  protected override onDispose() {
    this.widgetEventStream.widgetInfo('Dispose crafting widget');
    this.boxTimer?.dispose();
    super.onDispose();
  }

  // The dishes.

  /** While there is a tip jar, only the dishes that customers wait for count. */
  async getCraftItemModelsBasedOnTipJarState(): Promise<CraftItemModel[]> {
    const dishes = await this.craftingDataProvider.getOpenDishesAsync();
    const hasTipJar =
      this.craftingFeatureChecker.isTipJarEnabled && !!this.craftingDataProvider.getTipJarState()?.stateInProgress;
    return dishes.filter(({ isOrdered }) => isOrdered || !hasTipJar).map((dish) => new CraftItemModel(dish));
  }

  async checkIfReadyToPrepareDishExistsAsync(): Promise<boolean> {
    return (await this.findReadyAsync(await this.getCraftItemModelsBasedOnTipJarState())).length > 0;
  }

  /** Those that can be cooked now, if need be with picks from the pantry. */
  private async findReadyAsync(dishes: readonly CraftItemModel[]): Promise<CraftItemModel[]> {
    try {
      const service = this.craftingItemModelService;
      const states = await whenAll(dishes.map((dish) => service.getCraftItemModelStateAsync(dish)));
      return dishes.filter((_dish, index) => states[index] !== CraftItemCompletionStates.CanNotBeCrafted);
    } catch (error) {
      this.log.error(messageOf(error));
      return [];
    }
  }

  private async updateCraftingDishesLockedAsync() {
    using _ = await this.toasterLock.lockAsync(this.disposeToken);
    const wasReady = this.readyToPrepareDishExists;
    const all = await this.getCraftItemModelsBasedOnTipJarState();
    const ready = await this.findReadyAsync(all);
    // "Cook!" opens the first one.
    const placeOf = (dish: CraftItemModel) => dish.completionProgress + (ready.includes(dish) ? 1 : 0);
    const dishes = all.toSorted((one, other) => placeOf(other) - placeOf(one));
    const [top] = dishes;
    this.craftingTopItem.setCraftingTopItemSetOnWidget(top?.key ?? 0);
    this.progressBar?.setProgress(top?.completionProgress ?? 0);
    this.toaster?.setDishes(dishes.slice(0, shownDishes));
    this.readyToPrepareDishExists = await this.checkIfReadyToPrepareDishExistsAsync();
    this.setCorrectButtonState();
    if (!this.readyToPrepareDishExists || wasReady) return;
    this.showsBubble = true;
    this.widgetUiControl?.showBubble();
  }

  private setCorrectButtonState() {
    if (this.readyToPrepareDishExists) this.widgetUiControl?.showPrepareButton();
    else this.widgetUiControl?.showCheckButton();
  }

  private openCrafting() {
    const key = this.craftingTopItem.getCraftingTopItemSetOnWidget();
    const page = this.readyToPrepareDishExists && !this.widgetIsBox ? CraftingPages.Craft : CraftingPages.Main;
    this.closeToaster();
    this.widgetEventStream.toasterAction(CraftingWidgetActionTypeTools.toText(CraftingWidgetActionType.GoToCrafting));
    this.events.sendMessage(new OpenCraftingRequest(CraftingScreenSources.SidePanel, page, key));
  }

  // The toaster.

  protected override async onToasterOpen() {
    const { toaster, widgetIsBox } = this;
    if (!toaster) return;
    toaster.showCraftingDishHatsAsUsual();
    if (widgetIsBox) {
      this.craftingClientEventStream.reportWidgetSidePanelBoxClick();
      this.widgetUiControl?.showCheckButton();
    } else {
      await toaster.setMealsState();
    }
    if (!widgetIsBox && this.craftingBoosterService.isCraftingBoosterAvailable()) {
      this.runAndForget(toaster.showRibbonAndDoubleForEachMealAnimation(), 'Could not show the doubled points');
    }
  }

  protected override async onToasterClose() {
    if (this.showsBubble) this.widgetUiControl?.hideBubble();
    this.showsBubble = false;
    if (this.widgetIsBox) await this.setWidgetTruckWithAnimationAsync();
    this.setCorrectButtonState();
  }

  // A box.

  /** The box stays on the widget for a while, and its new ingredients fly there. */
  private async showBoxAsync() {
    const { toaster, widgetUiControl: control, craftingDataProvider: data } = this;
    const resources = data.craftingBoxRewardInfo?.resourceList ?? [];
    if (!toaster || !control || !resources.length) return;
    this.runAndForget(this.playNewItemAsync(resources), 'Could not show the new ingredient');
    this.widgetIsBox = true;
    control.showBox();
    await toaster.setBoxState(resources);
    this.boxTimer?.dispose();
    this.boxTimer = GameTimer.fromMode(SECOND * (await this.getWidgetTimeDuration()), control.framePulse);
    this.boxTimer.elapsed.add(this.setWidgetTruckWithAnimationAsync, this, 'Could not put the truck back');
    this.boxTimer.start();
  }

  /** What the player has never had before is shown on its way into the widget. */
  private async playNewItemAsync(resources: readonly CraftingBoxResourceInfo[]) {
    const resource = resources.find(({ _new }) => _new);
    if (!resource) return;
    const { disposeToken: token, dynamicAssetsProvider: assets } = this;
    const item = await this.controls.createAndInitializeAsync(CraftingFlyingItemsUiControl, { token });
    const { Big } = CraftResourceAssetTypes;
    await assets.loadCraftResourceImageAsync(Big, resource.key, item.nodes.itemHolder, token);
    await this.playFlyingAnimationAsync(new CraftingWidgetFlyingAnimationParams(item.rootNode));
  }

  private async setWidgetTruckWithAnimationAsync() {
    this.boxTimer?.dispose();
    this.widgetIsBox = false;
    await this.toaster?.setMealsState();
    await this.widgetUiControl?.faceStates_Truck_Async(this.disposeToken);
  }

  /** This time is in seconds. */
  async getWidgetTimeDuration(): Promise<number> {
    let value = '';
    try {
      value = await this.dynamicAssetsProvider.getDynamicSettingValue('WidgetTimeDurationSec');
    } catch (error) {
      this.log.error('Not possible to obtain data from Crafting artifactory');
      this.log.error(messageOf(error));
    }
    const seconds = /^\d+$/.test(value) ? Number(value) : 0;
    return seconds > 0 ? seconds : defaultDuration;
  }

  // Messages.

  private async updateCraftingDishesOnAsync(name: string, message: object) {
    if (!this.widgetUiControl) return;
    const text = JSON.stringify(message);
    this.widgetEventStream.widgetInfo(`Try update crafting widget dishes on ${name}, message = ${text}`);
    await this.updateCraftingDishesLockedAsync();
    this.widgetEventStream.widgetInfo(`Update ended for crafting widget on ${name}`);
  }

  private async handleTipJarFinishedEvent() {
    if (!this.widgetUiControl) return;
    await this.featuresChecker.getFeatureStatusesAsync([FeatureType.CraftingTipJarFeature]);
    await this.updateCraftingDishesLockedAsync();
    await this.toaster?.setMealsState();
  }

  private async handleWidgetSidebarPanelShownEvent() {
    this.setCorrectButtonState();
    const { disposeToken: token, widgetUiControl: control } = this;
    await GameTimer.wait(SECOND, control?.framePulse, token);
    if (!control || control.isDisposed || !this.craftingBoosterService.isCraftingBoosterAvailable()) return;
    await control.introNeonAsync(token);
    control.ribbonStates_IntroRibbon();
  }
}

function refreshFailed(message: string) {
  return `Could not update crafting widget on ${message}`;
}
