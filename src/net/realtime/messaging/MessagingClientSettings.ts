import { CorewellClientSettings } from '../client/CorewellClientSettings';
import { DeliveryStrategyType } from '../client/delivery';
import { CompressionSettings, TransferMode, TransportType } from '../transport/transportSettings';

const heartbeatLossToleranceCount = 3;
const firstRetryDelay = 500;
const withoutLimit = -1;

export class MessagingClientSettings extends CorewellClientSettings {
  constructor(
    destination: string,
    preferredTransportType = TransportType.WEB_SOCKET,
    transferMode = TransferMode.BINARY,
    compressionSettings = new CompressionSettings(),
    /** The wait after the first restart that failed; it doubles with each further one. */
    readonly reconnectRetryDelay = 500,
    deliveryStrategyType = DeliveryStrategyType.MULTIPLE,
    heartbeatSendInterval = 10_000,
    heartbeatReceiveInterval = 10_000,
    maxMessagesInDelivery = 100,
    heartbeatSendShare = 0.75,
  ) {
    super(
      destination,
      preferredTransportType,
      TransportType.HTTP_LONG_POLLING,
      heartbeatLossToleranceCount,
      firstRetryDelay,
      transferMode,
      compressionSettings,
      withoutLimit,
      deliveryStrategyType,
      heartbeatSendInterval,
      heartbeatReceiveInterval,
      maxMessagesInDelivery,
      heartbeatSendShare,
    );
  }
}
