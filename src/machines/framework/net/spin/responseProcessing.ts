import { ReelsEventsStop } from '#app/stages/slot/machineMessages';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { IGameSession } from '#framework/services/session/IGameSession';
import { SpinResponseEvent, SpinShownEvent } from '../../core/messages/slotMessages';
import type { SpinResponseDto } from '../api/gameRecords';
import { ISpinResponseWrapper } from './SpinResponseWrapper';

/** Takes one thing out of every spin answer, before the machine shows it. */
export interface IResponseDataProcessor {
  processData(response: SpinResponseDto): void;
}
export const IResponseDataProcessor = service<IResponseDataProcessor>('IResponseDataProcessor');

export class ResponseProcessorAggregator {
  private readonly processors = inject.all(IResponseDataProcessor);

  processResponse(response: SpinResponseDto) {
    for (const processor of this.processors) processor.processData(response);
  }
}
export { ResponseProcessorAggregator as IResponseProcessor };

export class SpinResultProcessor implements IResponseDataProcessor {
  private readonly responseWrapper = inject(ISpinResponseWrapper);

  processData({ spinResult }: SpinResponseDto) {
    this.responseWrapper.spinResult = spinResult;
  }
}

/** Tells the shell and the features of the answer, and once more when its reels stand. */
export class SpinResponseAnnouncer implements IResponseDataProcessor {
  private readonly bus = inject(IEventAggregator);
  private readonly gameSession = inject(IGameSession);
  private readonly userDbId = this.gameSession.sessionInfo?.userDbId;
  private readonly listening = listens(this, on(ReelsEventsStop, this.tellShown));
  private unshown: SpinResponseDto | undefined;

  processData(response: SpinResponseDto) {
    this.unshown = response;
    this.bus.sendMessage(new SpinResponseEvent(response));
  }

  /** A player who leaves while the reels spin keeps what the spin has brought. */
  dispose() {
    this.listening.dispose();
    if (this.gameSession.sessionInfo?.userDbId === this.userDbId) this.tellShown();
  }

  private tellShown() {
    const { unshown } = this;
    this.unshown = undefined;
    if (unshown) this.bus.sendMessage(new SpinShownEvent(unshown));
  }
}

export class ResponseProcessingModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ResponseProcessorAggregator).instancePerLifetimeScope();
    builder.registerType(SpinResultProcessor).as(IResponseDataProcessor).instancePerLifetimeScope();
    builder.registerType(SpinResponseAnnouncer).as(IResponseDataProcessor).instancePerLifetimeScope();
  }
}
