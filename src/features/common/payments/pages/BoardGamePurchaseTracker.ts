import { inject } from '#core/di/inject';
import { ApplicationEventType } from '#framework/enums/ApplicationEventType';
import { IApplicationEventsAggregator } from '#framework/services/ApplicationEventsAggregator';

export class BoardGamePurchaseTracker {
  private readonly applicationEventsAggregator = inject(IApplicationEventsAggregator);

  sendPurchaseEvent() {
    return this.applicationEventsAggregator.raiseEvent(ApplicationEventType.PurchaseViaBoardGamePP);
  }
}
export { BoardGamePurchaseTracker as IBoardGamePurchaseTracker };
