import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, withCancellation } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { TypeExtensionsRoundingMode } from '#engine/text/TypeExtensions';
import { readAs } from '#framework/api/rewards/readAs';
import { IWebImageLoader } from '#framework/assets/images/WebImageLoader';
import { WebImageNode } from '#framework/assets/images/WebImageNode';
import { CloudUserSettings } from '#framework/enums/CloudUserSettings';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';
import { ITutorialController } from '#framework/services/tutorials/ITutorialController';
import { VezavTypeExtensions } from '#framework/util/VezavTypeExtensions';
import { LobbyStagePreloadStartedEvent } from '../../lobby/lobbyEvents';
import { IStageManager } from '../../stages/IStageManager';
import { MachineStageRunEvent, ReelsEventsStop, SpinRequestMessage } from '../../stages/slot/machineMessages';
import { getCurrentViewContext } from '../../stages/topStage';
import { IUiControlFactory } from '../../ui/controls/IUiControlFactory';
import type { PopupV3Layout } from '../../ui/popups/PopupV3Layout';
import { WalkthroughConstants } from '../ftueConstants';
import { FtuePathEducationalEvent } from '../ftueMessages';
import { FtuePathReadyController } from '../FtuePathReadyController';
import { FtueAssetsPreloader } from './FtueAssetsPreloader';
import { FtueIntroFirstPopup, FtueIntroSecondPopup } from './introPopups';

const { INTRO_TUTORIAL } = WalkthroughConstants;
const shortened = (coins: number) =>
  VezavTypeExtensions.toShortenedString(coins, 4, 1, '#,0.#', TypeExtensionsRoundingMode.Down);

class IntroPrize {
  coinPrize = 0;
  days = 0;
}

/** Runs the intro tutorial: one popup before a new player's first spin, and one after it. */
export class FTUEController {
  readonly handle = handles(
    this,
    on(LobbyStagePreloadStartedEvent, this.preloadAsync),
    on(MachineStageRunEvent, this.handleMachineStageRunEvent),
    on(ReelsEventsStop, this.handleReelsEventsStop),
  );
  private readonly stageManager = inject(IStageManager);
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly uiControlFactory = inject(IUiControlFactory);
  private readonly tutorialController = inject(ITutorialController);
  private readonly gate = inject(FtuePathReadyController);
  private readonly preloader = inject.factory(FtueAssetsPreloader)();
  private readonly userSettingProvider = inject(IUserSettingProvider);
  private readonly webImageLoader = inject(IWebImageLoader);
  /** Reels that stop again meanwhile must not open the second popup twice. */
  private isHandlingStop = false;

  constructor() {
    this.eventAggregator.addListener(this);
  }

  async handleMachineStageRunEvent() {
    if (!this.gate.isFeatureEnabled) return;
    const token = this.topToken;
    await this.preloadAsync();
    if (!this.preloader.isTutorialAvailable || this.preloader.nextTutorialStep?.stepNumber !== 1) return;
    await this.gate.whenReadyAsync(token);
    token.throwIfCancellationRequested();
    if (this.preloader.firstPopupBackgroundCached) await this.displayTutorialFirstPopupAsync();
    else await this.displayOldTutorialPopupAsync();
  }

  async handleReelsEventsStop() {
    if (!this.gate.isFeatureEnabled || !this.preloader.isTutorialAvailable || this.isHandlingStop) return;
    this.isHandlingStop = true;
    try {
      const step = await this.tutorialController.nextTutorialStepAsync(INTRO_TUTORIAL, this.topToken);
      if (step?.stepNumber === 2) await this.displayTutorialSecondPopup();
    } finally {
      this.isHandlingStop = false;
    }
  }

  async displayTutorialFirstPopupAsync() {
    await guardAsync(this, 'Could not show the first intro popup', async () => {
      const token = this.topToken;
      using popup = await this.uiControlFactory.createAndInitializeAsync(FtueIntroFirstPopup, { token });
      const data = this.preloader.nextTutorialStep?.data;
      if (data) this.showPrize(popup, readAs(IntroPrize, data)!);
      popup.setDynamicPictureState();
      await this.addBackgroundAsync(popup.nodes.backgroundHolder, this.preloader.firstPopupUrlImage, token);
      this.forceSpin(await this.showAsync(popup, token));
      await this.tutorialController.proceedTutorialStepAsync(INTRO_TUTORIAL);
    });
  }

  async displayTutorialSecondPopup() {
    await guardAsync(this, 'Could not show the second intro popup', async () => {
      if (!this.preloader.secondPopupBackgroundCached) return;
      const token = this.topToken;
      using popup = await this.uiControlFactory.createAndInitializeAsync(FtueIntroSecondPopup, { token });
      await this.addBackgroundAsync(popup.nodes.backgroundHolder, this.preloader.secondPopupUrlImage, token);
      await this.showAsync(popup, token);
      this.eventAggregator.sendMessage(new FtuePathEducationalEvent());
      await this.tutorialController.proceedTutorialStepAsync(INTRO_TUTORIAL);
      this.userSettingProvider.put(CloudUserSettings.EducationalJourneyCompleted, true);
    });
    this.dispose();
  }

  /** Needs no picture from the web. */
  async displayOldTutorialPopupAsync() {
    await guardAsync(this, 'Could not show the plain intro popup', async () => {
      const token = this.topToken;
      using popup = await this.uiControlFactory.createAndInitializeAsync(FtueIntroFirstPopup, { token });
      popup.setEmptyState();
      this.forceSpin(await this.showAsync(popup, token));
    });
    this.dispose();
  }

  dispose() {
    this.eventAggregator.removeListener(this);
    this.preloader.dispose();
  }

  private get topToken() {
    return this.stageManager.topStage.stageCancellationToken;
  }

  private async preloadAsync() {
    if (this.gate.isFeatureEnabled) {
      await guardAsync(this, 'Could not preload the intro', () => this.preloader.preloadAsync());
    }
  }

  private showPrize(popup: FtueIntroFirstPopup, prize: IntroPrize) {
    const days = Math.max(1, prize.days);
    const prizeText = shortened(prize.coinPrize);
    popup.setWinningAmountDividedByDays(prizeText, days, shortened(prize.coinPrize / days));
    popup.setWinningAmount(prizeText);
  }

  private async addBackgroundAsync(holder: ContainerNode, url: string, token: CancellationToken) {
    const { width } = holder.boundingRect;
    const picture = new WebImageNode(holder.game, this.webImageLoader);
    holder.addChild(picture);
    picture.url = url;
    await withCancellation(picture.loadAsync(), token);
    picture.transformModel.setScale(width / (picture.spriteFrameSheetReference?.texture.width || width));
  }

  private async showAsync(popup: PopupV3Layout<boolean>, token: CancellationToken) {
    return !!(await getCurrentViewContext(this.stageManager)?.showModalPopupV3Async(popup, token));
  }

  private forceSpin(isWanted: boolean) {
    if (isWanted) this.eventAggregator.sendMessage(new SpinRequestMessage());
  }
}
