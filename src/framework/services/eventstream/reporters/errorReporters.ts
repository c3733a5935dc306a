import { AppException } from '#core/errors';
import type { Logger } from '#core/logging/Logger';
import { GameErrorsEventType } from '../../../enums/GameErrorsEventType';
import { ExceptionHelper } from '../../../util/ExceptionHelper';
import type { IFeaturesErrorsEventStream } from '../IFeaturesErrorsEventStream';
import { ApplicationErrorsEventStreamBase, ApplicationErrorsEventType } from './ApplicationErrorsEventStreamBase';

export class FeaturesErrorsEventStream extends ApplicationErrorsEventStreamBase implements IFeaturesErrorsEventStream {
  logFeatureError(type: GameErrorsEventType, message: string, exception?: unknown, logger?: Logger) {
    if (exception instanceof AppException) return;
    const description = ExceptionHelper.getExceptionDescription(exception);
    logger?.error(description ? `${message}\n${description}` : message);
    this.applicationErrorsTracking(`${GameErrorsEventType[type]}_FeaturesError`, message, exception);
  }
}

export class DynamicAssetsErrorsEventStream extends ApplicationErrorsEventStreamBase {
  logAssetError(type: ApplicationErrorsEventType, message: string, exception?: unknown) {
    this.applicationErrorsTracking(`${ApplicationErrorsEventType[type]}_DynamicAssetError`, message, exception);
  }
}

export class SlotBoardsGamesErrorsEventStream extends ApplicationErrorsEventStreamBase {
  slotBoardsGamesConfigError(message: string) {
    this.applicationErrorsTracking(ApplicationErrorsEventType.SlotBoardsGamesConfigError, message);
  }
}
export { SlotBoardsGamesErrorsEventStream as ISlotBoardsGamesErrorsEventStream };

export class GiftsErrorsEventStream extends ApplicationErrorsEventStreamBase {
  collectGiftFailed(message: string) {
    this.applicationErrorsTracking(ApplicationErrorsEventType.CollectGiftFailed, message);
  }

  giftSendFailed(message: string) {
    this.applicationErrorsTracking(ApplicationErrorsEventType.GiftSendFailed, message);
  }
}

export class DailyBonusErrorsEventStream extends ApplicationErrorsEventStreamBase {
  dailyBonusCollectFailed() {
    this.applicationErrorsTracking(ApplicationErrorsEventType.DailyBonusCollectFailed);
  }

  dailyBonusFriendsCalcFailed() {
    this.applicationErrorsTracking(ApplicationErrorsEventType.DailyBonusFriendsCalcFailed);
  }
}

export class JackpotErrorsEventStream extends ApplicationErrorsEventStreamBase {
  jackpotUpdateInvalidOperation(message: string) {
    this.applicationErrorsTracking(ApplicationErrorsEventType.JackpotUpdateInvalidOperation, message);
  }
}

export class UpgradeButtonErrorsEventStream extends ApplicationErrorsEventStreamBase {
  upgradeButtonUiInitializingFailed(message: string, exception?: unknown) {
    this.applicationErrorsTracking(ApplicationErrorsEventType.UpgradeButtonInitializingError, message, exception);
  }
}
