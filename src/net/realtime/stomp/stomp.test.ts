import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Logger } from '#core/logging/Logger';
import { recordLog } from '#core/logging/testing';
import { Message } from '../Message';
import { LogContext } from '../tools/LogContext';
import { StompAcknowledgeMode } from './acknowledgements';
import { StompHeartbeatSettings } from './StompHeartbeatSettings';
import { StompMessageCodec } from './StompMessageCodec';
import { StompProtocol } from './StompProtocol';
import { readFrame } from './stompWire';

// The frames are written out as STOMP 1.2 has them, so that client and stand-in cannot be wrong together.

describe('reading a frame', () => {
  it.each([
    [
      'MESSAGE\nsubscription:0\nmessage-id:007\ndestination:/queue/a\ncontent-type:text/plain\n\nhello queue a\0',
      { subscription: '0', 'message-id': '007', destination: '/queue/a', 'content-type': 'text/plain' },
      'hello queue a',
    ],
    ['MESSAGE\nfoo:World\nfoo:Hello\n\n\0', { foo: 'World' }, ''],
    ['\nRECEIPT\r\nreceipt-id:message-12345\r\n\r\n\0\n\r\n', { 'receipt-id': 'message-12345' }, ''],
    ['MESSAGE\na\\cb: 1\\n2\\r3\\\\c \nempty:\n\n\0', { 'a:b': ' 1\n2\r3\\c ', empty: '' }, ''],
    ['CONNECTED\nserver:a\\cb\n\n\0', { server: 'a\\cb' }, ''],
    ['MESSAGE\ncontent-length:6\n\né\0\n\n\0\0', { 'content-length': '6' }, 'é\0\n\n\0'],
  ])('%j', (text, headers, body) => {
    const frame = readFrame(text)!;
    expect([Object.fromEntries(frame.headers), frame.body]).toEqual([headers, body]);
  });

  it.each([
    'MESSAGE\na:\\t\n\n\0',
    'MESSAGE\na:\\\n\n\0',
    'MESSAGE\nnocolon\n\n\0',
    'message\n\n\0',
    'MESSAGE\n\na\0b\0',
  ])('refuses %j', (text) => expect(() => readFrame(text)).toThrow('The frame'));
});

it.each([
  ['1000,2000', '10000,10000'],
  ['20000,30000', '30000,20000'],
  ['0,5000', '10000,0'],
  ['a,b', '0,0'],
  ['-1,1.5', '0,0'],
  ['1000', '0,0'],
  ['1,2,3', '0,0'],
  [undefined, '0,0'],
])('agrees on heart-beats with a server that says %s', (header, agreed) => {
  const own = new StompHeartbeatSettings(10_000, 10_000);
  expect(own.negotiateWith(StompHeartbeatSettings.parse(header)).serialize()).toBe(agreed);
});

describe('the protocol', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  function starting() {
    const sent: string[] = [];
    const transport = { send: vi.fn((text: string) => void sent.push(text)) };
    const settings = {
      host: 'stomp.example.org',
      destination: '/queue/a',
      serverAckEnabled: true,
      clientAckMode: StompAcknowledgeMode.PER_MESSAGE,
      heartbeat: new StompHeartbeatSettings(1000, 1000),
      heartbeatSendShare: 0.75,
      handshakeFrameTimeout: 5000,
      stopHandshakeTimeout: 3000,
    };
    const logContext = new LogContext((name) => new Logger(name), true);
    const protocol = new StompMessageCodec(new StompProtocol(transport, settings, logContext), settings, logContext);
    const events: (string | undefined)[] = [];
    protocol.received.add(({ id }) => events.push(id), events);
    protocol.delivered.add((id) => events.push(`delivered ${id}`), events);
    protocol.errorOccurred.add((text) => events.push(`error ${text}`), events);
    const receive = (text: string) => protocol.receive(text);
    return { protocol, transport, sent, events, receive, start: protocol.start('1') };
  }
  async function started() {
    const all = starting();
    await all.receive('CONNECTED\nversion:1.2\nheart-beat:1000,1000\n\n\0');
    await all.start;
    all.sent.length = 0;
    return all;
  }
  const message = (id: number) => `MESSAGE\nmessage-id:m${id}\nack:${id}\n\n\0`;
  const outgoing = (acknowledgeId: string, payload = '', headers?: Map<string, string>) =>
    Object.assign(new Message(payload, headers), { acknowledgeId });

  it('connects, and tells a refusal or a silence', async () => {
    const refused = starting();
    expect(refused.sent).toEqual(['CONNECT\naccept-version:1.2\nhost:stomp.example.org\nheart-beat:1000,1000\n\n\0']);
    await refused.receive('ERROR\nversion:2.1\ncontent-type:text/plain\n\nSupported protocol versions are 2.1\0');
    await expect(refused.start).rejects.toThrow('Connect refused: Supported protocol versions are 2.1');
    const { start } = starting();
    vi.advanceTimersByTime(5000);
    await expect(start).rejects.toThrow('No CONNECTED frame within 5000 ms');
  });

  it('sends the true length in bytes, and escapes headers', async () => {
    const { protocol, sent } = await started();
    await protocol.send(
      outgoing('77', 'é€', new Map(Object.entries({ 'content-length': '1', 'a:b': 'c\nreceipt:\\' }))),
    );
    expect(sent).toEqual([
      'SEND\ndestination:/queue/a\ncontent-length:5\na\\cb:c\\nreceipt\\c\\\\\nreceipt:77\n\né€\0',
    ]);
  });

  it('acknowledges a repeat again and raises it only after a hundred others', async () => {
    const { receive, sent, events } = await started();
    await receive(message(0));
    await receive(message(0));
    expect([sent, events]).toEqual([['ACK\nid:0\n\n\0', 'ACK\nid:0\n\n\0'], ['m0']]);
    for (let id = 1; id <= 100; id++) await receive(message(id));
    await receive(message(1));
    await receive(message(0));
    expect(events.slice(-2)).toEqual(['m100', 'm0']);
  });

  it('raises a message without an ack unacknowledged, and no empty receipt', async () => {
    const { receive, sent, events } = await started();
    await receive('MESSAGE\nmessage-id:007\n\n\0');
    await receive('RECEIPT\nreceipt-id:\n\n\0');
    expect([sent, events]).toEqual([[], ['007']]);
  });

  it('takes earlier receipts but no messages while it stops', async () => {
    const { protocol, receive, sent, events } = await started();
    await protocol.send(outgoing('77'));
    const stop = protocol.stop(true);
    await receive(message(1));
    await receive('RECEIPT\nreceipt-id:77\n\n\0');
    await receive('RECEIPT\nreceipt-id:disconnect\n\n\0');
    await stop;
    expect([sent.slice(1), events, vi.getTimerCount()]).toEqual([
      ['DISCONNECT\nreceipt:disconnect\n\n\0'],
      ['delivered 77'],
      0,
    ]);
  });

  it.each([
    ['RECEIPT\nreceipt-id:78\n\n\0', 'Stop handshake failed. Invalid receiptId. Expected disconnect, got 78'],
    ['ERROR\n\n\0', 'Stop handshake failed. Expected RECEIPT frame, got ERROR frame'],
  ])('fails a stop that is answered with %j', async (answer, failure) => {
    const { protocol, receive } = await started();
    await Promise.all([expect(protocol.stop(true)).rejects.toThrow(failure), receive(answer)]);
  });

  it('says no farewell after an error', async () => {
    const { protocol, receive, sent, events } = await started();
    await receive('ERROR\nmessage:malformed frame received\n\nDid not contain a destination header\0');
    await protocol.stop(true);
    expect([sent, events]).toEqual([[], ['error Did not contain a destination header']]);
  });

  it('rests after a heart-beat that could not be sent, until the next frame', async () => {
    using log = recordLog();
    const { protocol, transport, sent } = await started();
    transport.send.mockImplementationOnce(() => expect.unreachable('the link is busy'));
    vi.advanceTimersByTime(5000);
    expect([sent, log.errors]).toEqual([
      [],
      [expect.stringContaining('ConnectionId 1: Sending client heartbeat failed')],
    ]);
    await protocol.send(outgoing('77'));
    vi.advanceTimersByTime(1500);
    expect(sent.slice(1)).toEqual(['\n', '\n']);
  });
});
