import { type CancellationToken, CancellationTokenSource, isCanceled } from '#core/tasks/CancellationToken';
import { ProtocolException } from '../realtimeErrors';
import type { LogContext, RealtimeLogger } from '../tools/LogContext';
import type { ITransport } from '../transport/ITransport';
import { AckIdHistory, AckSender, StompAcknowledgeMode } from './acknowledgements';
import { HeartbeatProtocolBase } from './HeartbeatProtocolBase';
import {
  StompCommand,
  StompConnectedFrame,
  StompDisconnectFrame,
  StompErrorFrame,
  StompFrame,
  StompMessageFrame,
  StompReceiptFrame,
  StompVersion,
} from './stompFrames';
import type { StompHeartbeatSettings } from './StompHeartbeatSettings';
import { FrameTooLargeException, HEARTBEAT, readFrame, writeFrame } from './stompWire';

export interface StompProtocolSettings {
  readonly host: string;
  /** The destination of every SEND frame. */
  readonly destination: string;
  /** Every SEND frame asks for a receipt. */
  readonly serverAckEnabled: boolean;
  readonly clientAckMode: StompAcknowledgeMode;
  readonly heartbeat: StompHeartbeatSettings;
  /** The share of the agreed interval after which a beat is sent, so that it arrives in time. */
  readonly heartbeatSendShare: number;
  readonly handshakeFrameTimeout: number;
  readonly stopHandshakeTimeout: number;
}

const disconnectReceiptId = 'disconnect';
const maxErrorLength = 1000;

/** The frame layer: handshakes, acknowledgements, receipts and errors. */
export class StompProtocol extends HeartbeatProtocolBase<string, StompFrame> {
  private readonly ackIdHistory = new AckIdHistory();
  private readonly ackSender = new AckSender(this);
  private readonly awaitedReceipts = new Set<string>();
  /** Ends a handshake that is under way. */
  private readonly abandoned = new CancellationTokenSource();
  private readonly plainLog: RealtimeLogger;
  private stopCalled = false;
  private hasProtocolError = false;

  constructor(
    private readonly transport: Pick<ITransport, 'send'>,
    private readonly settings: StompProtocolSettings,
    logContext: LogContext,
  ) {
    super(logContext);
    this.plainLog = this.log;
  }

  /** `connected` is called within the arrival of CONNECTED: a message may follow before the task has ended. */
  async start(connectionId: string, token?: CancellationToken, connected?: () => void) {
    this.nameConnection(connectionId);
    const { host, heartbeat, handshakeFrameTimeout } = this.settings;
    const connect = new StompFrame(StompCommand.CONNECT)
      .with('accept-version', StompVersion.V1_2)
      .with('host', host)
      .with('heart-beat', heartbeat.serialize());
    const takeAnswer = (frame: StompFrame) => {
      if (!(frame instanceof StompConnectedFrame)) return frame instanceof StompErrorFrame;
      this.agreeOnHeartbeat(frame.heartbeat);
      connected?.();
      return true;
    };

    using wait = CancellationTokenSource.createLinkedTokenSource(token, this.abandoned.token);
    try {
      const answer = await this.sendAndWaitForWithTimeout(connect, takeAnswer, wait.token, handshakeFrameTimeout);
      if (answer instanceof StompErrorFrame) throw new ProtocolException(`Connect refused: ${textOf(answer)}`);
    } catch (error) {
      const isLate = isCanceled(error) && !wait.isCancellationRequested;
      throw isLate ? new ProtocolException(`No CONNECTED frame within ${handshakeFrameTimeout} ms`) : error;
    }
  }

  async stop(graceful = false) {
    this.stopCalled = true;
    this.stopHeartbeat();
    if (!graceful) this.abandoned.cancel();
    else if (!this.hasProtocolError) await this.runStopHandshakeAsync();
  }

  protected encode(frame: StompFrame): string {
    return writeFrame(frame);
  }

  protected write(message: string) {
    this.transport.send(message);
  }

  protected override afterSend({ command, receipt }: StompFrame) {
    if (receipt && command === StompCommand.SEND) this.awaitedReceipts.add(receipt);
  }

  /** Each transport message is a frame of its own, so a damaged one costs nothing but itself. */
  protected decode(message: string): StompFrame | undefined {
    try {
      return readFrame(message);
    } catch (error) {
      this.log.error('Dropped a frame that cannot be read', error);
      if (error instanceof FrameTooLargeException && error.ack && !this.stopCalled) this.ackSender.send(error.ack);
      return undefined;
    }
  }

  protected override validate(frame: StompFrame): boolean {
    if (this.settings.clientAckMode === StompAcknowledgeMode.AUTO || !(frame instanceof StompMessageFrame)) return true;
    const { ack } = frame;
    if (ack === undefined) {
      this.plainLog.warn(
        "Acknowledge per message is enabled, but message frame does not contain 'ack' header. Skipping acknowledge.",
      );
      return true;
    }
    if (this.stopCalled) {
      this.log.warn(`Protocol stop called. Cancelling processing of message with ack = ${ack}.`);
      return false;
    }
    const isRepeat = this.ackIdHistory.contains(ack);
    if (isRepeat) this.plainLog.debug?.(`Message with ack = ${ack} was already acknowledged before.`);
    else this.ackIdHistory.add(ack);
    this.ackSender.send(ack);
    return !isRepeat;
  }

  protected override dispatch(frame: StompFrame): Promise<void> | undefined {
    if (frame.command === StompCommand.MESSAGE || frame.command === StompCommand.SEND) return super.dispatch(frame);
    if (frame instanceof StompReceiptFrame) this.takeReceipt(frame);
    if (frame instanceof StompErrorFrame) this.takeError(frame);
    return undefined;
  }

  private takeReceipt({ receiptId }: StompReceiptFrame) {
    if (!receiptId) return;
    this.awaitedReceipts.delete(receiptId);
    this.delivered.emit(receiptId);
  }

  private takeError(frame: StompErrorFrame) {
    const text = textOf(frame);
    this.plainLog.error(text);
    this.hasProtocolError = true;
    this.errorOccurred.emit(text);
  }

  private agreeOnHeartbeat(ofServer: StompHeartbeatSettings) {
    const { heartbeat, heartbeatSendShare } = this.settings;
    const { sendIntervalMs, receiveIntervalMs } = heartbeat.negotiateWith(ofServer);
    this.startHeartbeat(sendIntervalMs * heartbeatSendShare, receiveIntervalMs, HEARTBEAT);
  }

  private async runStopHandshakeAsync() {
    const disconnect = new StompDisconnectFrame();
    disconnect.receipt = disconnectReceiptId;
    // The receipt of a message that was still on its way is not the answer.
    const isAnswer = (frame: StompFrame) =>
      frame instanceof StompReceiptFrame
        ? !this.awaitedReceipts.has(frame.receiptId ?? '')
        : frame instanceof StompErrorFrame;
    const { stopHandshakeTimeout } = this.settings;
    const answer = await this.sendAndWaitForWithTimeout(
      disconnect,
      isAnswer,
      this.abandoned.token,
      stopHandshakeTimeout,
    );
    if (!(answer instanceof StompReceiptFrame)) {
      throw new ProtocolException(
        `Stop handshake failed. Expected ${StompCommand.RECEIPT} frame, got ${answer.command} frame`,
      );
    }
    if (answer.receiptId !== disconnectReceiptId) {
      throw new ProtocolException(
        `Stop handshake failed. Invalid receiptId. Expected ${disconnectReceiptId}, got ${answer.receiptId}`,
      );
    }
  }
}

const textOf = ({ body, message = '' }: StompErrorFrame) => (body || message).slice(0, maxErrorLength);
