import { fromUtf8 } from '#core/utf8';

export enum WebSocketMessageType {
  TEXT,
  BINARY,
}

export class WebSocketMessage {
  static textMessage(text: string): WebSocketMessage {
    return new WebSocketMessage(text);
  }

  /** Makes a message over a copy of the bytes. */
  static binaryMessage(bytes: Uint8Array): WebSocketMessage {
    return new WebSocketMessage('', new Uint8Array(bytes));
  }

  constructor(
    readonly textPayload = '',
    readonly binaryPayload?: Uint8Array<ArrayBuffer>,
  ) {}

  get type(): WebSocketMessageType {
    return this.binaryPayload ? WebSocketMessageType.BINARY : WebSocketMessageType.TEXT;
  }

  get isTextMessage(): boolean {
    return this.type === WebSocketMessageType.TEXT;
  }

  toString(): string {
    return this.binaryPayload ? fromUtf8(this.binaryPayload) : this.textPayload;
  }
}
