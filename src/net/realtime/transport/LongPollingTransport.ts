import { inject } from '#core/di/inject';
import { toException } from '#core/errors';
import { newGuid } from '#core/guid';
import { Signal } from '#core/signals/Signal';
import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { toUtf8 } from '#core/utf8';
import { HttpClientFactory } from '../../http/HttpClientFactory';
import { HttpRequest } from '../../http/HttpRequest';
import { ArrayBufferContentResolver } from '../../http/resolvers';
import { encodeFields, type Fields, withQuery } from '../../http/urls';
import { CommunicationException } from '../realtimeErrors';
import { LogContext } from '../tools/LogContext';
import { BinaryFrameCodec } from './BinaryFrameCodec';
import type { ITransport, TransportStartRequest } from './ITransport';
import { ITransportObserver } from './ITransportObserver';
import { LongPollingReceiver } from './LongPollingReceiver';

const defaultReceiverTimeout = 30_000;
const closeTimeout = 1000;
const maxBatchBytes = 32 * 1024 * 1024;

/** A channel over plain HTTP: a POST opens it, GETs wait for messages, further POSTs send them. */
export class LongPollingTransport implements ITransport {
  readonly receiving = new Signal<[message: string]>();
  readonly stopped = new Signal<[error?: Error]>();
  private readonly clients = inject(HttpClientFactory);
  private readonly observer = inject.optional(ITransportObserver);
  private readonly log = inject(LogContext).getLogger('LongPollingTransport');
  private readonly asBytes = new ArrayBufferContentResolver(maxBatchBytes);
  private readonly life = new CancellationTokenSource();
  private readonly outgoing: Uint8Array[] = [];
  private isSending = false;
  private channelAddress = '';

  async start(request: TransportStartRequest, token?: CancellationToken) {
    const { address, timeout, receiverTimeoutInterval = defaultReceiverTimeout } = request;
    this.channelAddress = withQuery(address, encodeFields({ channel: newGuid() }));
    using opening = CancellationTokenSource.createLinkedTokenSource(token, this.life.token);
    await this.requestAsync(this.post({ open: true }), opening.token, timeout);

    const poll = (fields: Fields, token: CancellationToken) =>
      this.requestAsync(HttpRequest.get(this.addressWith(fields)), token, 0);
    new LongPollingReceiver(poll, receiverTimeoutInterval, this.log, this.observer)
      .runAsync((message) => this.receiving.emit(message), this.life.token)
      .then(
        () => this.end(),
        (error: unknown) => this.end(toException(error)),
      );
  }

  send(message: string) {
    if (this.life.isCancellationRequested) throw new CommunicationException('The channel is closed');
    this.outgoing.push(toUtf8(message));
    if (!this.isSending) this.sendAllAsync().catch((error: unknown) => this.end(toException(error)));
  }

  async stop(graceful = false) {
    if (this.life.isCancellationRequested) return;
    this.life.cancel();
    if (!graceful) return;
    try {
      await this.requestAsync(this.post({ close: true }), undefined, closeTimeout);
    } catch (error) {
      this.log.debug?.('The server was not told of the close', error); // it notices the silence
    }
  }

  /** One request at a time keeps the order; what gathers meanwhile goes with the next. */
  private async sendAllAsync() {
    this.isSending = true;
    while (this.outgoing.length) {
      const body = BinaryFrameCodec.encodeMessages(BinaryFrameCodec.DATA_KIND, this.outgoing.splice(0));
      await this.requestAsync(this.post({}, body), this.life.token, this.clients.httpTimeout);
    }
    this.isSending = false;
  }

  private async requestAsync(request: HttpRequest, token: CancellationToken | undefined, timeout: number) {
    const response = await this.clients.create().setTimeout(timeout).sendAsync(request, this.asBytes, token);
    return new Uint8Array(response.ensureSuccess().content);
  }

  private post(fields: Fields, body?: Uint8Array<ArrayBuffer>) {
    return HttpRequest.post(this.addressWith(fields), body, 'application/octet-stream');
  }

  private addressWith(fields: Fields) {
    return withQuery(this.channelAddress, encodeFields(fields));
  }

  private end(error?: Error) {
    if (this.life.isCancellationRequested) return;
    this.life.cancel();
    this.stopped.emit(error);
  }
}
