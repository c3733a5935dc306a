import { IStageFactory } from '#app/stages/IStageFactory';
import { IStageManager } from '#app/stages/IStageManager';
import { ISlotIdStorage } from '#app/stages/slot/SlotIdStorage';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { UiController } from '#app/ui/controllers/UiController';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { messageOf, NotSupportedException } from '#core/errors';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { ExternalBonusGameType, ExternalBonusGameTypeTools } from '#framework/enums/ExternalBonusGameType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { IBonusService } from '#framework/services/bonus/BonusService';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { IFeaturesErrorsEventStream } from '#framework/services/eventstream/IFeaturesErrorsEventStream';
import { IEventStream } from '#net/eventstream/IEventStream';
import { FeatureMessage } from '../../framework/core/answers/SpinResponse';
import type { SpinResultDto } from '../../framework/net/api/gameRecords';
import { MachineExternalBonusGame } from '../../framework/net/features/featureValues';
import { SpinResultFeatureTypes } from '../../framework/net/features/SpinResultFeatureTypes';
import { BonusTotalWinPopupController } from '../common/bonusPopups';
import { type BonusGameData, ExternalBonusGameResult } from './BonusGameData';
import { ExternalBonusGameStage } from './ExternalBonusGameStage';

export class ExternalBonusSpinDtoModifier {
  addExternalBonusGameToSpinDto(result: SpinResultDto, type: ExternalBonusGameType) {
    const game = new MachineExternalBonusGame(ExternalBonusGameTypeTools.toString(type), [
      String(result.bonusChoosenRoom),
    ]);
    const triggerType = SpinResultFeatureTypes.EXTERNAL_BONUS_GAME_FEATURE_NAME;
    result.features.push(Object.assign(new FeatureMessage(), { triggerType, values: [game] }));
  }
}

const bonusGameIds = new Map([
  [ExternalBonusGameType.RidozovaZiVadIzevoMfe, 261],
  [ExternalBonusGameType.ZeroVuViDado_Mountain1Mfe, 3131],
  [ExternalBonusGameType.ZeroVuViDado_Mountain2Mfe, 3132],
  [ExternalBonusGameType.ZeroVuViDado_Mountain3Mfe, 3133],
]);
export class ExternalBonusGameIdMapper {
  getBonusGameIdByGameType(type: ExternalBonusGameType) {
    const id = bonusGameIds.get(type);
    if (id === undefined) {
      throw new NotSupportedException(`The game ${ExternalBonusGameType[type]} has no bonus game id`);
    }
    return id;
  }
}

export class ExternalBonusGamePlayer {
  private readonly stageFactory = inject(IStageFactory);
  private readonly stageManager = inject(IStageManager);
  private readonly scope = inject(ILifetimeScope);

  async playBonusAsync(data: BonusGameData, token: CancellationToken) {
    if (token.isCancellationRequested) return ExternalBonusGameResult.Canceled;
    const stage = this.stageFactory.getStage(ExternalBonusGameStage, this.scope);
    using _ = token.register(() => stage.dispose());
    return (await this.stageManager.currentStage.showSubStage(stage, data)).gameResult;
  }
}

/** Shows the coins that the game has not shown in a popup of its own. */
export class ExternalBonusRewardPopupController extends UiController {
  private readonly controllerFactory = inject(IControllerFactory);

  constructor(private readonly data: BonusGameData) {
    super();
  }

  protected override async onStartAsync() {
    if (!this.data.rewardCoins) return;
    await this.controllerFactory
      .createEx(BonusTotalWinPopupController)
      .set((popup) => (popup.totalWin = this.data.rewardCoins))
      .withContext(this.viewContext)
      .runAsync(this.stopToken);
  }
}

export class ExternalBonusRewardPopupShower {
  private readonly controllerFactory = inject(IControllerFactory);
  private readonly stageManager = inject(IStageManager);

  async showRewardPopupAsync(data: BonusGameData, token: CancellationToken) {
    const context = this.stageManager.currentStage.screen;
    if (context) {
      await this.controllerFactory
        .createEx(ExternalBonusRewardPopupController, data)
        .withContext(context)
        .runAsync(token);
    }
  }
}

export class ExternalBonusGiftCollector {
  private readonly bonusService = inject(IBonusService);
  private readonly eventStream = inject(IFeaturesErrorsEventStream);

  async tryCollectBonusesAsync(bonusId: number) {
    try {
      if (await this.bonusService.collectNewUserBonusAsync(bonusId)) this.bonusService.resetBonusCache();
    } catch (error) {
      if (isCanceled(error)) return;
      const text = `Failed to collect external bonus gift${messageOf(error)}`;
      this.eventStream.logFeatureError(GameErrorsEventType.ExternalBonusGameGiftErrorHandler, text, error);
    }
  }
}

export class MaasSlotMessagingEventLogger {
  private readonly eventStream = inject(IEventStream);
  private readonly slotIdStorage = inject(ISlotIdStorage);

  messagingFallBack(message: string) {
    this.eventStream.write(EventStreamEventFactory.maasSlotMessagingFallback(this.textOf(message)));
  }

  messagingSuccessfully(message: string) {
    this.eventStream.write(EventStreamEventFactory.maasSlotMessagingSuccessfully(this.textOf(message)));
  }

  messagingFailed(message: string) {
    this.eventStream.write(EventStreamEventFactory.maasSlotMessagingFailed(this.textOf(message)));
  }

  private textOf(message: string) {
    return `slot ${this.slotIdStorage.currentSlotId} ${message}`;
  }
}
