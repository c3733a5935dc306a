import { IEventAggregator } from '#core/bus/IEventAggregator';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { SpinResponseEvent } from '../../core/messages/slotMessages';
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

/** Tells the shell and the features of the answer. */
export class SpinResponseAnnouncer implements IResponseDataProcessor {
  private readonly bus = inject(IEventAggregator);

  processData(response: SpinResponseDto) {
    this.bus.sendMessage(new SpinResponseEvent(response));
  }
}

export class ResponseProcessingModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ResponseProcessorAggregator).instancePerLifetimeScope();
    builder.registerType(SpinResultProcessor).as(IResponseDataProcessor).instancePerLifetimeScope();
    builder.registerType(SpinResponseAnnouncer).as(IResponseDataProcessor).instancePerLifetimeScope();
  }
}
