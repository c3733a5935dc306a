import { inject } from '#core/di/inject';
import { GameErrorsEventType } from '../../enums/GameErrorsEventType';
import { IFeaturesErrorsEventStream } from '../../services/eventstream/IFeaturesErrorsEventStream';

export class DynamicAssetsPreloaderErrorLogger {
  private readonly errors = inject(IFeaturesErrorsEventStream);

  logToEventStream(message: string, exception?: unknown) {
    this.errors.logFeatureError(GameErrorsEventType.DynamicAssetsPreloader, message, exception);
  }
}
