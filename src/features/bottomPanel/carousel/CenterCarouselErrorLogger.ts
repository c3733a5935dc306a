import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { isCanceled } from '#core/tasks/CancellationToken';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { IFeaturesErrorsEventStream } from '#framework/services/eventstream/IFeaturesErrorsEventStream';

export class CenterCarouselErrorLogger {
  private readonly log = new Logger('CenterCarouselErrorLogger');
  private readonly errorsEventStream = inject(IFeaturesErrorsEventStream);

  logError(text: string, error: unknown) {
    if (isCanceled(error)) return;
    this.log.error(text, error);
    this.errorsEventStream.logFeatureError(GameErrorsEventType.LobbyBottomCenterCarousel, text, error);
  }
}
