import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { isCanceled } from '#core/tasks/CancellationToken';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { PalaceClosedAfterErrorEvent } from './palaceMessages';

export class PalaceExceptionHandler extends exceptionHandler({ type: GameErrorsEventType.Palace, feature: 'Palace' }) {
  private readonly events = inject(IEventAggregator);

  /** Handles what the palace cannot go on after: the player is told, and the palace closes. */
  async handleExceptionInFeature(error: unknown, text?: string) {
    if (isCanceled(error)) return;
    await this.handleExceptionWithErrorPopupAsync(error, text);
    this.events.sendMessage(new PalaceClosedAfterErrorEvent());
  }

  /** Serves the palace's buttons and timers elsewhere, which go on without it. */
  handleExceptionOutsideFeature(error: unknown, text?: string) {
    this.handleException(error, text);
  }
}
export { PalaceExceptionHandler as IPalaceExceptionHandler };
