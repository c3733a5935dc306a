import { inject } from '#core/di/inject';
import type { Logger } from '#core/logging/Logger';
import { redact } from '#core/logging/redact';
import { IEventStream } from '#net/eventstream/IEventStream';
import { GameErrorsEventType } from '../../enums/GameErrorsEventType';
import { EventStreamEventFactory } from './EventStreamEventFactory';
import { IFeaturesErrorsEventStream } from './IFeaturesErrorsEventStream';

/** What one controller tells the log and the analytics, under its name. */
export class FeatureEventStream {
  private readonly eventStream = inject(IEventStream);
  private readonly errors = inject(IFeaturesErrorsEventStream);

  constructor(
    private readonly logger: Logger,
    private readonly name: string,
  ) {}

  logInformation(type: GameErrorsEventType, text: string, detail?: string) {
    this.logger.info(detail ? `${text} ${detail}` : text);
    this.eventStream.write(
      EventStreamEventFactory.featureInformation(
        GameErrorsEventType[type],
        this.name,
        redact(text),
        detail && redact(detail),
      ),
    );
  }

  logError(type: GameErrorsEventType, text: string, exception?: unknown) {
    this.errors.logFeatureError(type, `${this.name}: ${text}`, exception, this.logger);
  }
}

/** It serves a field: `private readonly events = eventStreamFactory(this.log, 'RewardPopupManager')`. */
export const eventStreamFactory = (logger: Logger, name: string) => new FeatureEventStream(logger, name);
