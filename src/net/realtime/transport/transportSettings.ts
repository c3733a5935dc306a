import { enumTools } from '#core/records/enumTools';
import type { KeyedValueStore } from '../tools/KeyedValueStore';

export enum TransportType {
  WEB_SOCKET,
  HTTP_LONG_POLLING,
}

export enum TransferMode {
  BINARY = 1,
  TEXT = 2,
}
export const TransferModeTools = enumTools('TransferMode', TransferMode);

export enum DataFormatType {
  TEXT,
  BYTES,
}

export const toDataFormatType = (mode: TransferMode) =>
  mode === TransferMode.TEXT ? DataFormatType.TEXT : DataFormatType.BYTES;

type CompressionPolicy = (payload: Uint8Array) => boolean;
const longestUncompressedPayload = 1536;

/** The service speaks no compressed format, so the transports send every payload as it is. */
export class CompressionSettings {
  readonly policy: CompressionPolicy;

  constructor(
    readonly enabled = false,
    policy: CompressionPolicy = (payload) => payload.length > longestUncompressedPayload,
  ) {
    this.policy = enabled ? policy : () => false;
  }
}

/** Serves hosts that may choose their proxy; a page may not. */
export interface ProxySettings {
  readonly host: string;
  readonly port: number;
}

export interface TransportSettings {
  /** It takes the place of the connection's endpoint. */
  readonly address?: string;
  /** Milliseconds that one poll may bring nothing. */
  readonly receiverTimeoutInterval?: number;
  readonly proxy?: ProxySettings;
}
export type TransportsSettings = KeyedValueStore<TransportType, TransportSettings>;
