import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ViewController } from '#app/ui/controllers/ViewController';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { AppException } from '#core/errors';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { guardAsync, whenAll } from '#core/tasks/tasks';
import { CloudUserSettings } from '#framework/enums/CloudUserSettings';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';
import { IdleQuestIndicatorsContextSync } from '../../common/quests/featureQuests';
import {
  FeatureQuestsIndicatorController,
  type QuestsIndicatorFeatureScopedModule,
} from '../../common/quests/FeatureQuestsIndicatorController';
import { IArcadeBackgroundSoundController } from '../arcade/ArcadeBackgroundSoundController';
import { IArcadeGameFactory } from '../arcade/arcadeServices';
import { IGameRoomAssetsProvider } from '../art/GameRoomAssetsProvider';
import { GameRoomConfigurationException, GameRoomExceptionHandler } from '../data/gameRoomErrors';
import { IGameRoomEventStream } from '../data/GameRoomEventStream';
import {
  type ArcadeGameInfo,
  GameRoomLobbyActionType,
  GameRoomPaymentOpenModeType,
  GameRoomPaymentPageParams,
  type GameRoomStageParams,
  ShowTokenStoreEvent,
} from '../data/gameRoomRecords';
import { IGameRoomService } from '../data/GameRoomService';
import { GameRoomPaymentPageController } from '../store/GameRoomPaymentPageController';
import { GameRoomCarouselController } from './GameRoomCarouselController';
import {
  GameRoomLobbyBackgroundUiControl,
  GameRoomLobbyLightUiControl,
  GameRoomLobbyUiControl,
} from './gameRoomLobbyControls';
import { IGameRoomTopPanelController } from './GameRoomTopPanelController';
import { GameRoomTutorialController } from './GameRoomTutorialController';

/** The quests beside the games; the room is never too busy for them. */
export const GameRoomQuestsIndicatorFeatureScopedModule: QuestsIndicatorFeatureScopedModule = {
  contextSync: IdleQuestIndicatorsContextSync,
};

/** The room with its carousel of games. It runs one game at a time, in its own place. */
export class GameRoomMainController extends ViewController<GameRoomLobbyUiControl> {
  override readonly handle = handles(this, on(ShowTokenStoreEvent, this.openTokenStoreAsync, 'The token store failed'));
  private readonly gameRoomAssetsProvider = this.owns(inject(IGameRoomAssetsProvider));
  private readonly controllerFactory = inject(IControllerFactory);
  private readonly gameRoomService = inject(IGameRoomService);
  private readonly arcadeGameFactory = inject(IArcadeGameFactory);
  private readonly userSettingProvider = inject(IUserSettingProvider);
  private readonly topPanel = inject(IGameRoomTopPanelController);
  private readonly eventStream = inject(IGameRoomEventStream);
  private readonly balance = inject(IBalanceController);
  private readonly backgroundSound = inject(IArcadeBackgroundSoundController);
  private readonly runGameLock = this.owns(new LockWithCancellation());
  private readonly storeLock = this.owns(new LockWithCancellation());
  private gameList: readonly ArcadeGameInfo[] = [];
  private lights: GameRoomLobbyLightUiControl | undefined;
  private carouselController!: GameRoomCarouselController;

  constructor(private readonly stageParams: GameRoomStageParams) {
    super({ view: GameRoomLobbyUiControl, errors: GameRoomExceptionHandler });
  }

  private get isFtue() {
    return !this.userSettingProvider.get(Boolean, CloudUserSettings.GameRoomFirstTimeOpen);
  }

  // Opening.

  protected override async beforeInitializeAsync() {
    await whenAll([this.gameRoomService.refreshTokensAsync(this.disposeToken), this.initializeGameList()]);
    await super.beforeInitializeAsync();
  }

  private async initializeGameList() {
    this.gameList = await this.gameRoomService.getAvailableGamesAsync(this.disposeToken);
    if (!this.gameList.length) {
      throw new GameRoomConfigurationException('Game Room is wrong configured: list of games is empty');
    }
  }

  protected override async onInitializeAsync() {
    await whenAll([this.createBackgroundAnimAsync(), this.createCarouselController(), this.createQuestsAsync()]);
    this.owns(this.topPanel.featureClosed.add(this.close, this));
    this.owns(
      this.topPanel.informationClicked.add(() => this.showTutorialAsync(true), this, 'Could not show the tutorial'),
    );
  }

  private async createBackgroundAnimAsync() {
    const { controls, disposeToken: token } = this;
    const { backgroundHolder, lightsHolder } = this.view.nodes;
    const [lights] = await whenAll([
      controls.createAndInitializeAsync(GameRoomLobbyLightUiControl, { parent: lightsHolder, token }),
      controls.createAndInitializeAsync(GameRoomLobbyBackgroundUiControl, { parent: backgroundHolder, token }),
    ]);
    this.lights = lights;
  }

  private async createCarouselController() {
    const { view, isFtue } = this;
    const carousel = await this.controllerFactory
      .createEx(GameRoomCarouselController, { games: this.gameList, isFtue, assets: this.gameRoomAssetsProvider })
      .withCanvas(view.nodes.carouselHolder)
      .withContext(this.screen)
      .buildAsync(this.disposeToken);
    this.carouselController = carousel;
    // The arrow names the side from which the next game comes.
    view.rightArrowClicked.add(carousel.moveLeft, carousel);
    view.leftArrowClicked.add(carousel.moveRight, carousel);
    carousel.gameClicked.add(({ id }) => this.runGameAsync(id), this, 'Could not run the game');
    carousel.ftueShown.add(this.beginFtue, this);
    carousel.ftueClosed.add(this.endFtue, this);
    this.addController(carousel);
  }

  private async createQuestsAsync() {
    const { questsHolder, coinsHolder } = this.view.nodes;
    const module = GameRoomQuestsIndicatorFeatureScopedModule;
    await guardAsync(this, 'Could not show the quests', async () =>
      this.addController(
        await this.controllerFactory
          .createEx(FeatureQuestsIndicatorController, module, coinsHolder)
          .withCanvas(questsHolder)
          .buildAsync(this.disposeToken),
      ),
    );
  }

  protected override onRun() {
    super.onRun();
    this.playMusic();
    this.runAndForget(this.followParametersAsync(), 'Could not go where the room was asked to lead');
  }

  private playMusic() {
    this.backgroundSound.use(this.view.nodes.backgroundMusic.extractSound());
  }

  private async followParametersAsync() {
    const { showErrorPopup, gameId, paymentOpenModeType } = this.stageParams;
    if (showErrorPopup) {
      await this.getExceptionHandler().handleExceptionWithErrorPopupAsync(new AppException('The former visit failed'));
    }
    if (paymentOpenModeType !== GameRoomPaymentOpenModeType.Undefined) {
      await this.openTokenStoreAsync(new ShowTokenStoreEvent(paymentOpenModeType, gameId));
    }
    if (gameId) await this.runGameAsync(gameId);
  }

  // The first visit.

  toggleLights(isOn: boolean) {
    if (isOn) this.lights?.lightStates_On();
    else this.lights?.lightStates_Off();
  }

  private beginFtue() {
    this.toggleLights(false);
    this.view.turning_Hide();
  }

  private endFtue() {
    this.userSettingProvider.put(CloudUserSettings.GameRoomFirstTimeOpen, true);
    this.toggleLights(true);
    this.view.turning_Show();
  }

  async showTutorialAsync(isAskedFor: boolean) {
    if (isAskedFor) this.eventStream.gameRoomLobbyAction(GameRoomLobbyActionType.InformationOpened);
    await this.controllerFactory
      .createEx(GameRoomTutorialController)
      .withContext(this.screen)
      .runAsync(this.disposeToken);
  }

  // The games and the store.

  async runGameAsync(gameId: number) {
    using _ = this.runGameLock.firstOnly();
    const game = this.arcadeGameFactory.create(gameId);
    if (!game) return;
    const { rootNode } = this.view;
    try {
      await game.runAsync({
        canvas: this.canvas!,
        viewContext: this.screen,
        token: this.disposeToken,
        // What stands behind the game is neither drawn nor touched.
        opened: () => (rootNode.visible = false),
      });
    } finally {
      if (!this.isDisposed) {
        rootNode.visible = true;
        this.playMusic();
      }
      game.dispose();
    }
    // Whoever leaves a game early has not seen its coins fly.
    await whenAll([this.balance.synchronizeUserBalanceAsync(), this.gameRoomService.refreshTokensAsync()]);
  }

  private async openTokenStoreAsync({ mode, gameId }: ShowTokenStoreEvent) {
    if (!this.storeLock.currentCount) return;
    using _ = this.storeLock.firstOnly();
    try {
      await this.controllerFactory
        .createEx(GameRoomPaymentPageController, new GameRoomPaymentPageParams(this.screen, gameId, mode))
        .withContext(this.screen)
        .runAsync(this.disposeToken);
    } catch (error) {
      const text = 'An error occurred when trying to open the Token Store.';
      await this.getExceptionHandler().handleExceptionWithErrorPopupAsync(error, text);
    }
  }

  close() {
    this.complete();
  }
}
