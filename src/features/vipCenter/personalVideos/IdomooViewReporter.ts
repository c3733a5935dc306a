import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { IdomooVideoViewedEvent } from '../vipCenterMessages';
import { IIdomooDataProvider } from './IdomooDataProvider';
import { IdomooService } from './IdomooService';

export class IdomooExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.Idomoo,
  feature: 'Idomoo - Personal video campaign',
}) {}

/** Tells the server how far the player has watched a video. */
export class IdomooViewReporter {
  private readonly service = inject(IdomooService);
  private readonly provider = inject(IIdomooDataProvider);
  private readonly errors = inject(IExceptionHandlerFactory).create(IdomooExceptionHandler);
  private readonly listening = listens(this, on(IdomooVideoViewedEvent, this.reportAsync));

  handleError(text: string, error: unknown) {
    return this.errors.handleException(error, text);
  }

  private async reportAsync({ campaignId }: IdomooVideoViewedEvent) {
    await this.service.setViewedAsync(campaignId, this.provider.findItem(campaignId)?.view ?? 'AT_FIRST');
  }
}
