import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { type ILogStreamHandler, LogStreamService } from '#core/logging/LogStreamService';
import { redact } from '#core/logging/redact';
import { Signal } from '#core/signals/Signal';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { IEventStream } from '#net/eventstream/IEventStream';
import { GameStageBase } from '../../stages/GameStageBase';
import { IStageManager } from '../../stages/IStageManager';

/** Picks the downloads that have used up their retries out of the log stream. */
export class ResourceLoadFailedHandler implements ILogStreamHandler {
  readonly errorHandled = new Signal<[text: string]>();
  private readonly log = new Logger('ResourceLoadFailedHandler');
  private isDisposed = false;

  approveLog() {
    return true;
  }

  handleLog(_category: string, message: string) {
    this.log.error(message);
  }

  approveError(kind: string) {
    return kind === 'outOfRetries';
  }

  handleError(_kind: string, message: string) {
    this.errorHandled.emit(message);
  }

  dispose() {
    if (this.isDisposed) return; // unregistering disposes it too
    this.isDisposed = true;
    LogStreamService.instance.unregister(ResourceLoadFailedHandler);
    this.errorHandled.clear();
  }
}

export class ResourceLoadFailedReporter {
  private readonly eventStream = inject(IEventStream);
  private readonly getStageManager = inject.lazy(IStageManager);
  private readonly handler: ResourceLoadFailedHandler;

  constructor() {
    LogStreamService.instance.register(ResourceLoadFailedHandler);
    this.handler = LogStreamService.instance.getHandler(ResourceLoadFailedHandler)!;
    this.handler.errorHandled.add(this.report, this);
  }

  dispose() {
    this.handler.dispose();
  }

  private report(message: string) {
    const stage = this.getStageManager().currentStage;
    const isInSlot = stage instanceof GameStageBase && stage.currentGame !== undefined;
    this.eventStream.write(EventStreamEventFactory.resourceLoadFailed(redact(message), isInSlot));
  }
}
