import { IRequestFacade } from '#app/requests/IRequestFacade';
import { IStageHolder } from '#app/stages/IStageHolder';
import { getCurrentViewContext } from '#app/stages/topStage';
import { PressedDownloads } from '#app/ui/overlay/PressedDownloads';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { isCanceled } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { IFeaturesErrorsEventStream } from '#framework/services/eventstream/IFeaturesErrorsEventStream';
import { IPetPromoNameReader } from '../data/petNames';
import { CloseCorgiCaveGameEvent, DrawPetBallsEvent } from '../petMessages';
import { type IPrizeGameLauncher, IPrizeGameStateManager, PrizeNookParams, PrizePickerGetSource } from './prizeGames';

/** Opens the cave, and announces it. */
export class PrizeGameLauncher implements IPrizeGameLauncher {
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly prizeGameStateManager = inject(IPrizeGameStateManager);
  private readonly errorsEventStream = inject(IFeaturesErrorsEventStream);
  private readonly petPromoNameReader = inject(IPetPromoNameReader);
  private readonly popups = inject(IPopupQueue);
  private readonly requestFacade = inject(IRequestFacade);
  private readonly stages = inject(IStageHolder);
  private readonly downloads = inject(PressedDownloads);
  private readonly log = new Logger('PrizeGameLauncher');
  private readonly prizeGameLock = new LockWithCancellation();

  async showCorgiOpeningPopup(): Promise<void> {
    this.prizeGameStateManager.rememberOpening();
    const { PetPrizeNookOpeningPopupController } = await import('./PetPrizeNookOpeningPopupController');
    await this.popups.openAsync({}, PetPrizeNookOpeningPopupController);
  }

  async tryOpenCorgiCaveAsync(): Promise<void> {
    try {
      await this.openCorgiCaveAsync();
    } catch (error) {
      if (isCanceled(error)) return;
      const text = 'An error occured when trying to run the corgi mini game';
      this.log.error(text, error);
      this.errorsEventStream.logFeatureError(GameErrorsEventType.PrizeGameCorgi, text, error);
      await this.requestFacade.showFailureAsync(error, getCurrentViewContext(this.stages));
    }
  }

  private async openCorgiCaveAsync() {
    using _ = this.prizeGameLock.firstOnly();
    const name = this.petPromoNameReader.getPromoPrizeNookName();
    const reading = this.prizeGameStateManager.getStateAsync(name, PrizePickerGetSource.Other);
    const state = await this.downloads.coverAsync(reading);
    if (state.isPrizeNookActive) {
      const { PetPrizeNookGameController } = await import('./PetPrizeNookGameController');
      await this.popups.openAsync({ overlay: true }, PetPrizeNookGameController, new PrizeNookParams(state));
    }
    await this.eventAggregator.sendMessageAsync(new CloseCorgiCaveGameEvent());
    this.eventAggregator.sendMessage(new DrawPetBallsEvent());
  }
}
