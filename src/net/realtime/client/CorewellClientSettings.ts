import type { CompressionSettings, TransferMode, TransportType } from '../transport/transportSettings';
import type { DeliveryStrategyType } from './delivery';

/** Times are in milliseconds. */
export interface CorewellClientSettings {
  /** Where the client's messages go. */
  readonly destination: string;
  readonly preferredTransportType: TransportType;
  readonly fallbackTransportType: TransportType;
  readonly heartbeatLossToleranceCount: number;
  readonly firstRetryDelay: number;
  readonly preferredTransferMode: TransferMode;
  readonly compressionSettings: CompressionSettings;
  /** Negative: the network is waited for without limit. */
  readonly maxNoInternetInterval: number;
  readonly deliveryStrategyType: DeliveryStrategyType;
  readonly heartbeatSendInterval: number;
  readonly heartbeatReceiveInterval: number;
  readonly maxMessagesInDelivery: number;
  /** The share of the agreed interval after which a beat is sent. */
  readonly heartbeatSendShare: number;
}
