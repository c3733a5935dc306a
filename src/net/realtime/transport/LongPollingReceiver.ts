import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { fromUtf8 } from '#core/utf8';
import { ProtocolException } from '../realtimeErrors';
import type { RealtimeLogger } from '../tools/LogContext';
import { BinaryFrame, BinaryFrameCodec } from './BinaryFrameCodec';
import { type ITransportObserver, TransportWarningType } from './ITransportObserver';

/** `received` counts the messages so far: by it the server repeats what a cancelled poll was about to bring. */
type Poll = (fields: { request: number; received: number }, token: CancellationToken) => Promise<Uint8Array>;

/** Asks for messages, one request after the other. */
export class LongPollingReceiver {
  private requestId = 0;
  private received = 0;

  constructor(
    private readonly poll: Poll,
    private readonly receiverTimeoutInterval: number,
    private readonly log: RealtimeLogger,
    private readonly observer?: ITransportObserver,
  ) {}

  /** Ends when the server closes the channel; fails when a poll does. */
  async runAsync(take: (message: string) => void, token: CancellationToken) {
    for (;;) {
      for (const frame of await this.pollAsync(token)) {
        token.throwIfCancellationRequested();
        if (frame === BinaryFrame.CLOSE_FRAME) return;
        this.received++;
        take(fromUtf8(frame.data));
      }
    }
  }

  private async pollAsync(token: CancellationToken): Promise<BinaryFrame[]> {
    const requestId = ++this.requestId;
    using request = CancellationTokenSource.createLinkedTokenSource(token);
    const timer = setTimeout(() => request.cancel(), this.receiverTimeoutInterval);
    try {
      return framesIn(await this.poll({ request: requestId, received: this.received }, request.token));
    } catch (error) {
      if (token.isCancellationRequested || !request.isCancellationRequested) throw error;
      this.reportTimeout(requestId);
      return [];
    } finally {
      clearTimeout(timer);
    }
  }

  private reportTimeout(requestId: number) {
    const text = `Receiver returns nothing for request ${requestId} due to ${this.receiverTimeoutInterval} timeout interval, restarting`;
    this.log.warn(text);
    this.observer?.warning(TransportWarningType.REQUEST_TIMEOUT, text);
  }
}

function framesIn(body: Uint8Array): BinaryFrame[] {
  const frames = BinaryFrameCodec.decodeMessages(body);
  // The page of a proxy, say: polling on would fetch it again and again.
  if (body.length && !frames.length) throw new ProtocolException(`A poll brought ${body.length} bytes and no frame`);
  return frames;
}
