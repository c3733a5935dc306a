import type { IEsWritersFactory } from '#app/topPanel/topPanelFeatures';
import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import { IEventStream } from '#net/eventstream/IEventStream';
import { PaymentsWriter } from './PaymentsWriter';

/** Features inject this class; the top panel knows a part of it as `IEsWritersFactory`. */
export class EsWritersFactory implements IEsWritersFactory {
  private readonly eventStream = inject(IEventStream);

  createPaymentsWriter(tranFunnelId: string) {
    return new PaymentsWriter(this.eventStream, tranFunnelId);
  }

  createPaymentsWriterWithNewTranFunnelId() {
    return this.createPaymentsWriter(newGuid());
  }

  /** A message that leads to a payment page begins a funnel, unless it is shown within one. */
  createInAppPaymentWriter(tranFunnelId: string | undefined, isForPaymentPage: boolean) {
    return this.createPaymentsWriter(tranFunnelId ?? (isForPaymentPage ? newGuid() : ''));
  }
}
