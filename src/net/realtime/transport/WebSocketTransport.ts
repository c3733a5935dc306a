import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { withCancellation, withTimeout } from '#core/tasks/tasks';
import { toUtf8 } from '#core/utf8';
import { CommunicationException } from '../realtimeErrors';
import type { ITransport, TransportStartRequest } from './ITransport';
import { DataFormatType } from './transportSettings';
import { WebSocketMessage } from './WebSocketMessage';
import { IWebSocketMessageClient } from './WebSocketMessageClient';

export class WebSocketTransport implements ITransport {
  readonly receiving = new Signal<[message: string]>();
  readonly stopped = new Signal<[error?: Error]>();
  private readonly client = inject(IWebSocketMessageClient);
  private readonly opening = new TaskCompletionSource();
  private dataFormat = DataFormatType.TEXT;

  async start({ address, dataFormat, timeout }: TransportStartRequest, token?: CancellationToken) {
    token?.throwIfCancellationRequested();
    const { client, opening } = this;
    this.dataFormat = dataFormat;
    client.opened.add(() => opening.trySetResult(), this);
    client.messageReceived.add((message) => this.receiving.emit(message.toString()), this);
    client.closed.add(this.onClosed, this);
    try {
      client.connect(address);
      await withTimeout(withCancellation(opening.task, token), timeout, 'The WebSocket did not open in time');
    } catch (error) {
      await this.stop();
      throw error;
    }
  }

  send(message: string) {
    const isText = this.dataFormat === DataFormatType.TEXT;
    this.client.send(isText ? WebSocketMessage.textMessage(message) : new WebSocketMessage('', toUtf8(message)));
  }

  async stop() {
    this.opening.trySetCancelled();
    this.client.close();
  }

  private onClosed(error?: Error) {
    if (this.opening.isCompleted) this.stopped.emit(error);
    else this.opening.setError(error ?? new CommunicationException('The WebSocket was refused'));
  }
}
