import { messageOf } from '#core/errors';
import { ProtocolException } from '#net/realtime/realtimeErrors';
import { HeartbeatTimer } from '#net/realtime/stomp/heartbeatTimers';
import {
  StompCommand,
  StompConnectedFrame,
  StompErrorFrame,
  type StompFrame,
  StompReceiptFrame,
  StompVersion,
} from '#net/realtime/stomp/stompFrames';
import { StompHeartbeatSettings } from '#net/realtime/stomp/StompHeartbeatSettings';
import { HEARTBEAT, readFrame, writeFrame } from '#net/realtime/stomp/stompWire';
import type { Player } from '../Player';
import type { Broker } from './Broker';
import type { Letter, Mailbox } from './Mailbox';

/** The way to one client: a WebSocket, a polled channel, or a socket in memory. */
export interface Link {
  send(message: string): void;
  /** Ends in good order, after what was sent. */
  close(): void;
  /** Breaks off as a broken network would. */
  cut(): void;
}

const sendShare = 0.75;
/** Generous, as a browser lets the timers of a hidden page fire only once a minute. */
const toleratedSilentIntervals = 9;

/** The broker's side of STOMP 1.2 on one link. A client needs no SUBSCRIBE: its player's pushes follow CONNECTED. */
export class BrokerSession {
  private state: 'opened' | 'connected' | 'ended' = 'opened';
  private sendTimer: HeartbeatTimer | undefined;
  private receiveTimer: HeartbeatTimer | undefined;

  constructor(
    private readonly broker: Broker,
    readonly player: Player,
    private readonly mailbox: Mailbox,
    private readonly link: Link,
  ) {}

  get isConnected(): boolean {
    return this.state === 'connected';
  }

  receive(message: string) {
    if (this.state === 'ended') return;
    this.receiveTimer?.beat();
    try {
      const frame = readFrame(message);
      if (frame) this.answer(frame);
    } catch (error) {
      this.fail(messageOf(error));
    }
  }

  /** Sends what waits, as far as the acknowledgements allow. */
  deliver() {
    while (this.isConnected) {
      const letter = this.mailbox.takeNext();
      if (!letter) return;
      this.sendLetter(letter);
    }
  }

  /** Any text, also one that is no frame. */
  send(message: string) {
    this.link.send(message);
    this.sendTimer?.beat();
  }

  fail(reason: string) {
    const frame = new StompErrorFrame().with('message', reason).with('content-type', 'text/plain');
    frame.body = reason;
    this.send(writeFrame(frame));
    this.close();
  }

  close() {
    if (this.end()) this.link.close();
  }

  cut() {
    if (this.end()) this.link.cut();
  }

  /** The link is gone. True the first time. */
  end(): boolean {
    if (this.state === 'ended') return false;
    this.state = 'ended';
    this.sendTimer?.stop();
    this.receiveTimer?.stop();
    this.broker.forget(this);
    return true;
  }

  private answer(frame: StompFrame) {
    frame.validate();
    const { command, headers, receipt } = frame;
    const isConnect = command === StompCommand.CONNECT || command === StompCommand.STOMP;
    if (isConnect === this.isConnected) throw new ProtocolException(`${command} is out of turn`);
    if (isConnect) return this.connect(headers);

    if (command === StompCommand.ACK) this.mailbox.acknowledge(headers.get('id')!);
    else if (command === StompCommand.SEND) this.broker.accept(this.player, frame);
    else if (command !== StompCommand.DISCONNECT) throw new ProtocolException(`${command} is not supported`);
    if (receipt !== undefined) this.send(writeFrame(new StompReceiptFrame().with('receipt-id', receipt)));
    if (command === StompCommand.DISCONNECT) this.close();
    else this.deliver();
  }

  private connect(headers: ReadonlyMap<string, string>) {
    if (!headers.get('accept-version')!.split(',').includes(StompVersion.V1_2)) {
      throw new ProtocolException('Supported protocol versions are 1.2');
    }
    const own = new StompHeartbeatSettings(this.broker.heartbeatInterval, this.broker.heartbeatInterval);
    const connected = new StompConnectedFrame();
    connected.version = StompVersion.V1_2;
    this.send(writeFrame(connected.with('heart-beat', own.serialize())));
    this.state = 'connected';

    const agreed = own.negotiateWith(StompHeartbeatSettings.parse(headers.get('heart-beat')));
    this.sendTimer = this.startTimer(agreed.sendIntervalMs * sendShare, () => this.send(HEARTBEAT));
    this.receiveTimer = this.startTimer(agreed.receiveIntervalMs * toleratedSilentIntervals, () => this.cut());
    for (const letter of this.mailbox.lettersToRepeat) this.sendLetter(letter);
    this.deliver();
  }

  private sendLetter({ frame }: Letter) {
    this.send(frame);
    if (this.broker.drawsDouble()) this.send(frame);
  }

  private startTimer(interval: number, onLost: () => void): HeartbeatTimer | undefined {
    if (!interval) return undefined;
    const timer = new HeartbeatTimer(Math.min(interval, 2 ** 31 - 1));
    timer.lost.add(onLost, this);
    timer.start();
    return timer;
  }
}
