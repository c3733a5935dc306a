import { inject } from '#core/di/inject';
import { messageOf } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import type { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { IFeaturesErrorsEventStream } from '#framework/services/eventstream/IFeaturesErrorsEventStream';
import { withSettings } from '../controllers/withSettings';

/** Logs and reports the errors of one feature. */
export abstract class FeatureErrorsEventStream {
  protected readonly log = new Logger(this.constructor.name);
  protected readonly featureErrors = inject(IFeaturesErrorsEventStream);

  constructor(readonly eventType: GameErrorsEventType) {}

  logToEventStream(error: unknown): void;
  logToEventStream(text: string, error?: unknown): void;

  logToEventStream(textOrError: unknown, error?: unknown) {
    const text = messageOf(textOrError);
    this.featureErrors.logFeatureError(
      this.eventType,
      text,
      typeof textOrError === 'string' ? error : textOrError,
      this.log,
    );
  }

  logToEventStreamWithDescription(text: string) {
    this.logToEventStream(text);
  }
}

/** `class CraftingErrorsEventStream extends errorsEventStream(GameErrorsEventType.Crafting) {}` */
export const errorsEventStream = (type: GameErrorsEventType) => withSettings(FeatureErrorsEventStream, type);
