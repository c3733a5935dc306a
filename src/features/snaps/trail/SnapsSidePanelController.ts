import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { FeatureType } from '#framework/enums/FeatureType';
import { SwitchGroup } from '#framework/enums/SwitchGroup';
import { BetEventsBetChanged } from '#machines/framework/screen/bets/betMessages';
import type { GameFeatureManager } from '#machines/framework/screen/bets/GameFeatureManager';
import { sidePanelGame } from '../../common/sidePanel/SidePanelGameControllerBase';
import { SnapsExceptionHandler } from '../data/snapsExceptions';
import type { SnapsAlbumInfo } from '../data/snapsModels';
import { ISnapsService } from '../data/SnapsService';
import {
  OpenSnapsAlbumEvent,
  OpenSnapsPaymentPageEvent,
  OpenSnapsTutorialEvent,
  SnapsTrailRestarted,
} from '../events/snapsMessages';
import { IAlbumButtonLocation, ISnapsWalkthroughService, SnapsFeatureReadyController } from '../snapsServices';
import { SnapsSidePanelTriggers } from './SnapsSidePanelTriggers';
import { SnapsSidePanelUiControl } from './SnapsSidePanelUiControl';
import { type ISnapsTrailHost, SnapsTrailController } from './SnapsTrailController';

/** The trail beside a machine, either in the side panel or as the toaster of the feature's widget. */
export class SnapsSidePanelController
  extends sidePanelGame({
    feature: FeatureType.Raraz,
    group: SwitchGroup.Feature,
    gate: SnapsFeatureReadyController,
    view: SnapsSidePanelUiControl,
    errors: SnapsExceptionHandler,
  })
  implements ISnapsTrailHost
{
  override readonly handle = handles(
    this,
    on(SnapsTrailRestarted, this.readAnewAsync),
    on(BetEventsBetChanged, this.showBet),
  );
  private readonly service = inject(ISnapsService);
  private readonly walkthrough = inject(ISnapsWalkthroughService);
  private readonly albumButtonLocation = inject(IAlbumButtonLocation);
  private readonly triggers = inject(SnapsSidePanelTriggers);
  private readonly controllers = inject(IControllerFactory);
  private readonly errors = inject(IExceptionHandlerFactory).create(SnapsExceptionHandler);
  private trail: SnapsTrailController | undefined;
  private hearsButtons = false;

  get isTrailStarted() {
    return !!this.trail;
  }

  override setGameFeatureManager(manager: GameFeatureManager) {
    super.setGameFeatureManager(manager);
    this.showBet();
  }

  override executeAnimationAsync(animation: (token: CancellationToken) => Promise<unknown>) {
    return super.executeAnimationAsync(animation);
  }

  switchToSnapsSidePanel() {
    if (this.triggers.hasSidePanel) return this.triggers.switchToSnapsSidePanel();
    // A toaster lies over the reels.
    const openAsync = async () => {
      await this.waitForMachineAsync(this.disposeToken);
      this.triggers.switchToSnapsSidePanel();
    };
    return this.runAndForget(openAsync(), 'Could not bring the trail forward');
  }

  /** The badge counts the photos that the player has not looked at. */
  updateNotificationsCounter(count: number) {
    this.view.setNewPhotosCount(count);
  }

  protected override async initContentInternalAsync() {
    const { view, service, disposeToken } = this;
    const [trail, album] = await whenAll([
      service.trail.getAsync(disposeToken),
      service.getAlbumInfoAsync(disposeToken),
      service.info.getAsync(disposeToken),
    ]);
    if (!trail || !album) return false;
    await this.walkthrough.loadAsync(disposeToken);
    await this.startTrailAsync();
    view.setAlbumButtonState(!this.walkthrough.isWalkthroughAvailable);
    this.showAlbum(album);
    if (!this.hearsButtons) this.hearButtons();
    return true;
  }

  private hearButtons() {
    const { view } = this;
    this.hearsButtons = true;
    this.owns(this.service.album.changed.add(this.showAlbum, this, 'Could not count the new photos'));
    view.albumClicked.add(this.openAlbum, this, 'Could not open the album');
    view.infoClicked.add(() => this.events.sendMessage(new OpenSnapsTutorialEvent()), this);
    this.servePresses(view.sprintClicked, this.sprintAsync, 'Could not sprint');
  }

  /** The new album has a new trail. */
  private async readAnewAsync() {
    const { service, disposeToken } = this;
    await whenAll([
      service.trail.getAsync(disposeToken),
      service.info.getAsync(disposeToken),
      service.getAlbumInfoAsync(disposeToken),
    ]);
  }

  private async startTrailAsync() {
    if (this.trail) this.removeController(this.trail);
    this.trail = undefined;
    const trail = await this.controllers
      .createEx(SnapsTrailController, this.view, this)
      .withCanvas(this.view.nodes.characterHolder)
      .withContext(this.viewContext)
      .buildAsync(this.disposeToken);
    this.trail = trail;
    this.addController(trail);
    this.showBet();
    this.runAndForget(this.watchTrailAsync(trail), 'The trail could not start again');
  }

  /** After a failure the player finds the trail as the server knows it, and may choose a way again. */
  private async watchTrailAsync(trail: SnapsTrailController) {
    try {
      await trail.result;
    } catch (error) {
      if (isCanceled(error) || this.isDisposed) return;
      await this.errors.handleExceptionWithErrorPopupAsync(error, 'The trail has failed');
      if (!this.isDisposed) await this.startTrailAsync();
    }
  }

  private showBet() {
    const { trail, gameFeatureManager: manager } = this;
    if (!trail || !manager) return;
    const betPerLine = manager.totalFeatureValue / manager.maxLinesCount;
    this.runAndForget(trail.setBetAsync(betPerLine), 'Could not show the speed');
  }

  private showAlbum(album: SnapsAlbumInfo | undefined) {
    this.updateNotificationsCounter(album?.newPhotosCount ?? 0);
  }

  private openAlbum() {
    this.albumButtonLocation.albumButtonPosition = this.view.nodes.albumButton.getWorldCenterPosition();
    this.events.sendMessage(new OpenSnapsAlbumEvent());
  }

  /** Without a booster the page that sells them opens. */
  private async sprintAsync() {
    if (this.service.info.current?.boosters) await this.service.sprintAsync();
    else this.events.sendMessage(new OpenSnapsPaymentPageEvent(true));
  }
}
