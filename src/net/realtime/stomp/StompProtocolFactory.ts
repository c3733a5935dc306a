import { inject } from '#core/di/inject';
import type { ConnectionStartParameters } from '../connection/ConnectionStartParameters';
import type { IProtocol, IProtocolFactory } from '../connection/IProtocol';
import type { Message } from '../Message';
import { LogContext } from '../tools/LogContext';
import type { ITransport } from '../transport/ITransport';
import { StompMessageCodec } from './StompMessageCodec';
import { StompProtocol, type StompProtocolSettings } from './StompProtocol';

export class StompProtocolFactory implements IProtocolFactory<Message> {
  private readonly logContext = inject(LogContext);

  constructor(private readonly settings: Omit<StompProtocolSettings, 'host' | 'handshakeFrameTimeout'>) {}

  create(transport: ITransport, { endpoint, handshakeFrameTimeout }: ConnectionStartParameters): IProtocol<Message> {
    const host = /\/\/([\w.-]+)/.exec(endpoint)?.[1] ?? '/';
    const settings = { ...this.settings, host, handshakeFrameTimeout };
    return new StompMessageCodec(new StompProtocol(transport, settings, this.logContext), settings, this.logContext);
  }
}
