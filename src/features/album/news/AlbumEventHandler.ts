import { DeepLinkNavigationEvent, DeepLinkPlace } from '#app/services/deepLinks/deepLinkTargets';
import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { handles, listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { Handle } from '#core/tasks/Handle';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { guardAsync, runAndForget, whenAll } from '#core/tasks/tasks';
import { Game } from '#engine/scene/Game';
import { ImageCache } from '#framework/assets/images/ImageCache';
import type { CollectiblesTriggerType } from '#framework/enums/CollectiblesTriggerType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { UserChangedEvent } from '#framework/services/session/sessionEvents';
import { AlbumPage, AlbumPopupEndedEvent, OpenAlbumPageEvent } from '../../common/album/albumMessages';
import type { IChestPopupController } from '../../common/album/albumServices';
import {
  LuckyItemCardMessage,
  AlbumShowAlbumCompletedEvent,
  AlbumShowChestEvent,
  AlbumShowPageEvent,
  AlbumShowRecompletionPopupEvent,
  ChestMessage,
  ExpandChestEvent,
  PowerItemsTutorialEvent,
  SetCompletedMessage,
  ShowPowerItemUpgradePopupEvent,
  TutorialEvent,
} from '../albumEvents';
import { AlbumAssetsPreloader } from '../data/AlbumAssetsPreloader';
import { AlbumStageParams } from '../data/albumModels';
import { AlbumExceptionHandler } from '../data/albumServices';
import { CollectiblesAssetsChecker, IAlbumSettingsManager } from '../data/AlbumSettingsManager';
import { CollectiblesDataProvider } from '../data/CollectiblesDataProvider';
import type { AlbumPopupManager } from '../popups/AlbumPopupManager';
import { AlbumPopupsQueue } from './AlbumPopupsQueue';
import { CollectiblesMessageListener } from './CollectiblesMessageListener';
import { AlbumPresence, ILifeTimeScopeAlbumFactory } from './LifeTimeScopeAlbumFactory';

/** Turns the album's messages into popups, while the album is switched on. Each popup gets a scope of its own. */
export class AlbumEventHandler implements IChestPopupController {
  readonly handle = handles(
    this,
    on(AlbumShowPageEvent, this.handleAlbumShowPageEvent),
    on(AlbumShowChestEvent, this.handleAlbumShowChestEvent, 'Could not show the chest'),
    on(LuckyItemCardMessage, this.handleLuckyItemCardMessage, 'Could not show the card of the lucky item'),
    on(SetCompletedMessage, this.handleSetCompletedMessage, 'Could not show the completed set'),
    on(AlbumShowAlbumCompletedEvent, this.handleAlbumShowAlbumCompletedEvent, 'Could not show the completed album'),
    on(AlbumShowRecompletionPopupEvent, this.handleAlbumShowRecompletionPopupEvent),
    on(TutorialEvent, this.handleTutorialEvent),
    on(PowerItemsTutorialEvent, this.handlePowerItemsTutorialEvent),
    on(ExpandChestEvent, this.handleExpandChestEvent),
    on(ShowPowerItemUpgradePopupEvent, this.handleShowPowerItemUpgradePopupEvent),
  );
  private readonly scopes = inject(ILifeTimeScopeAlbumFactory);
  private readonly settings = inject(IAlbumSettingsManager);
  private readonly events = inject(IEventAggregator);
  private readonly assetsChecker = inject(CollectiblesAssetsChecker);
  private readonly presence = inject(AlbumPresence);
  private readonly news = inject(CollectiblesMessageListener);
  private readonly queue = inject(AlbumPopupsQueue);
  private readonly data = inject(CollectiblesDataProvider);
  private readonly game = inject(Game);
  private readonly preloader = inject(AlbumAssetsPreloader);
  private readonly images = inject(ImageCache);
  private readonly getErrors = inject.lazy(IExceptionHandlerFactory);
  private readonly log = new Logger('AlbumEventHandler');
  private readonly dequeueLock = new LockWithCancellation();
  private readonly delayedPopups: AlbumShowRecompletionPopupEvent[] = [];
  private subscription: Handle | undefined;
  private readonly listening = listens(
    this,
    on(DeepLinkNavigationEvent, this.followLink),
    on(UserChangedEvent, () => this.delayedPopups.splice(0)),
  );

  constructor() {
    inject(ILifetimeScope).owns(
      inject(IFeaturesChecker).onFeaturesStatusUpdated.add(this.featuresCheckerOnFeaturesStatusUpdated, this),
    );
    this.featuresCheckerOnFeaturesStatusUpdated();
  }

  featuresCheckerOnFeaturesStatusUpdated() {
    const isEnabled = this.settings.isAlbumEnabled;
    if (isEnabled === !!this.subscription) return;
    this.log.info(
      isEnabled ? 'Subscribed to events from EventAggregator.' : 'Unsubscribed from EventAggregator events.',
    );
    this.subscription?.dispose();
    this.subscription = isEnabled ? this.events.addListener(this) : undefined;
    this.queue.clear();
    if (isEnabled) return this.news.subscribe();
    this.news.unsubscribe();
    this.news.leavePrizesToLobby();
  }

  async handleAlbumShowPageEvent(message: AlbumShowPageEvent) {
    // Other popups of the album may show over it, so its turn in the queue ends as soon as it is open.
    using turn = this.endsTurn(message.page);
    if (this.presence.isAlbumOpen) return;
    runAndForget(this.fetchArtAsync(), this, 'Could not fetch the art of the album');
    try {
      await this.showAsync(message, (manager) =>
        manager.showAlbumAsync(new AlbumStageParams(message.page), message.source, () => turn.dispose()),
      );
    } catch (error) {
      turn.dispose();
      await this.errors.handleExceptionWithErrorPopupAsync(error, 'Could not open the album');
      return;
    }
    // An album that was completed just before a restart of the client has not been offered again yet.
    if (
      !this.delayedPopups.length &&
      this.data.albums &&
      (await this.data.isAlbumCollected(this.data.currentAlbumId))
    ) {
      this.delayedPopups.push(new AlbumShowRecompletionPopupEvent());
    }
    if (this.delayedPopups.length) await this.showDelayedPopups();
  }

  async handleAlbumShowChestEvent(message: AlbumShowChestEvent) {
    using _ = this.endsTurn(AlbumPage.Chest, message);
    await this.showAsync(message, (manager) => manager.showChestPopup(message));
  }

  async handleLuckyItemCardMessage(message: LuckyItemCardMessage) {
    using _ = this.endsTurn(AlbumPage.Chest, message);
    await this.showAsync(message, (manager) => manager.showLuckyItemCardAsync(message));
  }

  async handleSetCompletedMessage(message: SetCompletedMessage) {
    using _ = this.endsTurn(AlbumPage.SetComplete, message);
    await this.showAsync(message, (manager) => manager.showSetCompletedPopup(message));
  }

  async handleAlbumShowAlbumCompletedEvent(message: AlbumShowAlbumCompletedEvent) {
    using _ = this.endsTurn(AlbumPage.AlbumComplete, message);
    await this.showAsync(message, (manager) => manager.showAlbumCompletedPopup(message));
  }

  async handleAlbumShowRecompletionPopupEvent(message: AlbumShowRecompletionPopupEvent) {
    using _ = this.endsTurn(AlbumPage.AlbumRecompletion);
    this.delayedPopups.push(message);
    if (!this.presence.isAlbumOpen) await this.showDelayedPopups();
  }

  handleTutorialEvent(message: TutorialEvent) {
    return this.showAsync(message, (manager) => manager.showAlbumTutorial(), false);
  }

  handlePowerItemsTutorialEvent(message: PowerItemsTutorialEvent) {
    return this.showAsync(message, (manager) => manager.showPowerItemsTutorialAsync(), false);
  }

  handleExpandChestEvent(message: ExpandChestEvent) {
    return this.showAsync(message, (manager) => manager.showExpandedChestAsync(message));
  }

  async handleShowPowerItemUpgradePopupEvent(message: ShowPowerItemUpgradePopupEvent) {
    using _ = this.endsTurn(AlbumPage.PowerItemUpgrade, message);
    const info = message.powerChaseItemInfo;
    await guardAsync(this, `Error occured during upgrading power card: ${JSON.stringify(info)}`, () =>
      this.showAsync(message, (manager) =>
        guardAsync(this, 'Error while creating ShowPowerItemUpgradePopup', () =>
          manager.showPowerItemUpgradeAsync(info),
        ),
      ),
    );
  }

  showChestPopup(packageId: number, items: readonly number[], context: IViewContext, trigger: CollectiblesTriggerType) {
    return this.withManagerAsync((manager) =>
      manager.showChestInAsync(new ChestMessage(packageId, items, undefined, trigger), context),
    );
  }

  async showDelayedPopups() {
    await guardAsync(this, 'Error occured during showing delayed Album Recompletion Popup', async () => {
      using _ = this.dequeueLock.firstOnly();
      while (this.delayedPopups.shift()) await this.showRestartPopupAsync();
    });
    await this.restartAlbum();
  }

  async showRestartPopupAsync() {
    await guardAsync(this, 'Error while creating AlbumShowRecompletionPopup', () =>
      this.withManagerAsync((manager) => manager.restartController.showRestartPopupAsync()),
    );
  }

  async restartAlbum() {
    await guardAsync(this, 'Error while creating restartAlbum', () =>
      this.withManagerAsync((manager) => manager.restartController.restartAlbumAsync(false)),
    );
  }

  handleError(text: string, error: unknown) {
    return this.errors.handleException(error, text);
  }

  dispose() {
    this.subscription?.dispose();
  }

  private get errors() {
    return this.getErrors().create(AlbumExceptionHandler);
  }

  private followLink({ place }: DeepLinkNavigationEvent) {
    if (place === DeepLinkPlace.Album && this.subscription) this.events.sendMessage(new OpenAlbumPageEvent());
  }

  private endsTurn(page: AlbumPage, message?: object) {
    return new Handle(() => this.events.sendMessage(new AlbumPopupEndedEvent(page, message)));
  }

  /** What the album shows first comes together with its script. */
  private async fetchArtAsync() {
    const { theme } = this.settings.currentAlbumSettings;
    const folders = ['CollectiblesCommon/Album', `${theme}/TopPanel`, `${theme}/Album`];
    await whenAll([
      ...folders.map((path) => this.game.contentManagerResolver.fetchFolderAsync(path)),
      ...[...this.preloader.mainPage()].map(async (address) => this.images.loadAsync((await address) ?? '')),
    ]);
  }

  private async showAsync(message: object, show: (manager: AlbumPopupManager) => Promise<unknown>, needsAssets = true) {
    this.log.info(`Received ${message.constructor.name} message.`);
    if (!needsAssets || this.assetsChecker.isAssetsReady()) await this.withManagerAsync(show);
  }

  private async withManagerAsync(use: (manager: AlbumPopupManager) => Promise<unknown>) {
    using scope = await this.scopes.getCurrentPopupsLifeTimeScope();
    const { AlbumPopupManager: Manager } = await import('../popups/AlbumPopupManager');
    await use(scope.resolve(Manager));
  }
}
