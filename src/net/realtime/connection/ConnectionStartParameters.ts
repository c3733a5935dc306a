import type {
  CompressionSettings,
  TransferMode,
  TransportsSettings,
  TransportType,
} from '../transport/transportSettings';

let connectionCount = 0;

export class ConnectionStartParameters {
  readonly connectionId = String(++connectionCount);

  constructor(
    readonly endpoint: string,
    readonly compressionSettings: CompressionSettings,
    readonly preferredTransportType: TransportType,
    readonly preferredTransferMode: TransferMode,
    readonly transportsSettings: TransportsSettings,
    readonly handshakeFrameTimeout = 5000,
  ) {}
}
