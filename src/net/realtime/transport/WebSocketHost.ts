/** As much of the browser's WebSocket as the channel uses. */
export interface HostSocket {
  binaryType: string;
  onopen: (() => void) | null;
  onmessage: ((event: { data: string | ArrayBuffer }) => void) | null;
  onerror: (() => void) | null;
  onclose: ((event: { code: number }) => void) | null;
  send(data: string | Uint8Array<ArrayBuffer>): void;
  close(code?: number): void;
}

/** Opens sockets where the host has them; the phones' script engine has none. */
export class WebSocketHost {
  static ofPlatform(): WebSocketHost {
    return new WebSocketHost(typeof WebSocket === 'function' ? (url) => new WebSocket(url) as HostSocket : undefined);
  }

  constructor(readonly open?: (url: string) => HostSocket) {}
}
