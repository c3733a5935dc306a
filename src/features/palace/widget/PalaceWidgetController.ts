import { ReelsEventsStop } from '#app/stages/slot/machineMessages';
import { handles, on } from '#core/bus/handles';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { ReelsEventsAccelerate } from '#machines/framework/core/messages/slotMessages';
import { widgetController } from '../../common/sidebar/WidgetControllerBase';
import { OpenWidgetToasterEvent } from '../../common/sidebar/widgetMessages';
import { IPalaceErrorsEventStream } from '../data/PalaceErrorsEventStream';
import { IReadyItemsToBuildDataProvider } from '../data/PalaceItemsInfoProvider';
import { PalaceItemReceivedEvent } from '../data/palaceMessages';
import { type PalaceAutoOpenData, PalaceSubStageParams } from '../data/palaceModels';
import { IPalaceLauncher } from '../screen/PalaceLauncher';
import { PalaceGoldiesElementParameters, PalaceSlotSidePanelController } from './PalaceSlotSidePanelController';
import { PalaceWidgetUiControl } from './palaceWidgetControls';
import { PalaceWidgetToasterController } from './PalaceWidgetToasterController';

/** What was won shows longer than what the player may know. */
const timeForWonItem = 12 * SECOND;

/** The palace beside the reels: its stars, how many items they suffice for, and the way into it. */
export class PalaceWidgetController extends widgetController({ view: PalaceWidgetUiControl }) {
  override readonly handle = handles(
    this,
    on(PalaceItemReceivedEvent, this.takeWonItem, 'Could not show what was won for the palace'),
    on(ReelsEventsAccelerate, this.onSpinStarted),
    on(ReelsEventsStop, this.onSpinEnded, 'Could not show what was won for the palace'),
  );
  protected override readonly neededAssets = [RemoteAssetsType.WidgetSidebar, RemoteAssetsType.Palace];
  private readonly palaceErrorsEventStream = inject(IPalaceErrorsEventStream);
  private readonly readyItemsToBuildDataProvider = inject(IReadyItemsToBuildDataProvider);
  private readonly launcher = inject(IPalaceLauncher);
  private goldiesElement: PalaceSlotSidePanelController | undefined;
  private toaster: PalaceWidgetToasterController | undefined;
  /** It shows when the reels stand. */
  private wonItem: PalaceAutoOpenData | undefined;
  private areReelsSpinning = false;

  protected override async onInitializeInternalAsync() {
    if (!this.isEnabled) return;
    await this.waitForRemoteAssetsDownloadAsync();
    await this.doInitializeAsync();
  }

  async doInitializeAsync() {
    const view = await this.initializeWidgetUiControlAsync();
    const parameters = new PalaceGoldiesElementParameters(this.widgetParams.gameSubType, this.gameFeatureManager);
    const goldies = await this.controllerFactory
      .createEx(PalaceSlotSidePanelController, parameters)
      .withCanvas(view.nodes.holder)
      .buildAsync(this.disposeToken);
    this.goldiesElement = goldies;
    this.addController(goldies);
    goldies.errorHappened.add(this.handleError, this);
    // A machine that brings no stars has no palace beside it.
    if (!(await goldies.postInitializeAsync())) return;
    await whenAll([this.initToasterControllerAsync(), this.updateNotification()]);
    this.connect(goldies);
    await this.enterSidebarAsync();
  }

  override handleError(text: string, error: unknown) {
    this.palaceErrorsEventStream.logToEventStream(`${text} ${String(error)}`);
    return super.handleError(text, error);
  }

  private async initToasterControllerAsync() {
    this.toaster = await this.controllerFactory
      .createEx(PalaceWidgetToasterController)
      .withCanvas(this.view.toasterContainer)
      .withContext(this.viewContext)
      .buildAsync(this.disposeToken);
    this.addController(this.toaster);
    this.toaster.enterClicked.add(this.enterPalaceAsync, this, 'Could not open the palace');
    const ask = () => this.events.sendMessageAsync(new OpenWidgetToasterEvent(this.supportedWidget));
    this.toaster.showRequested.add(ask, this, 'Could not open the toaster of the palace');
  }

  private connect(goldies: PalaceSlotSidePanelController) {
    const { toaster } = this;
    if (!toaster) return;
    if (!goldies.isEnabled) toaster.setDisabledState(goldies.minBet);
    goldies.goldiesStatusOutdated.add(toaster.onGoldiesStatusOutdated, toaster);
    goldies.goldiesStatusOutdated.add(this.updateNotification, this, 'Could not count the items that can be built');
    goldies.onDisabled.add(() => toaster.setDisabledState(goldies.minBet), this);
    goldies.onEnabled.add(() => toaster.setEnabledStateAsync(), this, 'Could not show that the bet brings stars');
  }

  /** The badge tells how many items can be built. */
  private async updateNotification() {
    const count = await this.readyItemsToBuildDataProvider.getReadyItemsToBuildAsync(this.disposeToken);
    if (count !== this.getNotificationsCount()) this.createNotification(count);
  }

  private async enterPalaceAsync(won: PalaceAutoOpenData | undefined) {
    this.closeToaster();
    await this.launcher.openAsync(new PalaceSubStageParams(false, won));
  }

  // What was won.

  private async takeWonItem({ palaceAutoOpenData }: PalaceItemReceivedEvent) {
    this.wonItem = palaceAutoOpenData;
    if (!this.areReelsSpinning) await this.showWonItemAsync();
  }

  private onSpinStarted() {
    this.areReelsSpinning = true;
    this.clearReels();
  }

  private async onSpinEnded() {
    this.areReelsSpinning = false;
    await this.showWonItemAsync();
  }

  private async showWonItemAsync() {
    const { wonItem, toaster } = this;
    if (!wonItem || !toaster) return;
    this.wonItem = undefined;
    await toaster.showWonItemAsync(wonItem);
    // It may have been open already.
    if (this.isToasterOpen) this.onToasterOpen();
  }

  protected override onToasterOpen() {
    if (this.toaster?.showsWonItem) this.startToasterAutoCloseTimer(timeForWonItem);
  }

  protected override onToasterClose() {
    return this.toaster?.onToasterClosed();
  }
}
