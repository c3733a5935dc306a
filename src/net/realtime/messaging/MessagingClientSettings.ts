import type { CorewellClientSettings } from '../client/CorewellClientSettings';
import { DeliveryStrategyType } from '../client/delivery';
import { CompressionSettings, TransferMode, TransportType } from '../transport/transportSettings';

export class MessagingClientSettings implements CorewellClientSettings {
  readonly fallbackTransportType = TransportType.HTTP_LONG_POLLING;
  readonly heartbeatLossToleranceCount = 3;
  readonly firstRetryDelay = 500;
  readonly maxNoInternetInterval = -1;

  constructor(
    readonly destination: string,
    readonly preferredTransportType = TransportType.WEB_SOCKET,
    readonly preferredTransferMode = TransferMode.BINARY,
    readonly compressionSettings = new CompressionSettings(),
    /** The wait after the first restart that failed; it doubles with each further one. */
    readonly reconnectRetryDelay = 500,
    readonly deliveryStrategyType = DeliveryStrategyType.MULTIPLE,
    readonly heartbeatSendInterval = 10_000,
    readonly heartbeatReceiveInterval = 10_000,
    readonly maxMessagesInDelivery = 100,
    readonly heartbeatSendShare = 0.75,
  ) {}
}
