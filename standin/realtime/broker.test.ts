import { once } from 'node:events';
import { expect, it, onTestFinished } from 'vitest';
import { WebSocket } from 'ws';
import { testServer } from '#test/serverClient';
import { serveAsync } from '../serve';

// The frames are written out as STOMP 1.2 has them, so that client and stand-in cannot be wrong together.
const connect = 'CONNECT\naccept-version:1.0,1.1,1.2\nhost:stomp.example.org\n\n\0';
const connected = 'CONNECTED\nversion:1.2\nheart-beat:10000,10000\n\n\0';

function brokerWithPlayer() {
  const { broker, accounts } = testServer();
  const player = accounts.create();
  const open = (...frames: string[]) => {
    const heard: string[] = [];
    const end = () => void heard.push('end');
    const session = broker.open(player, { send: (text) => void heard.push(text), close: end, cut: end });
    for (const frame of frames) session.receive(frame);
    return { session, heard };
  };
  return { player, open };
}

it('sends a push again on each new connection until it is acknowledged', () => {
  const { player, open } = brokerWithPlayer();
  player.push('A:B', { text: 'é' });
  const first = open(connect);
  const id = /^ack:(.*)$/m.exec(first.heard[1]!)![1];
  const message =
    `MESSAGE\nsubscription:0\nmessage-id:${id}\ndestination:/user/1001\nack:${id}\nmessage-type:A\\cB\n` +
    'explicit-confirmation:false\ncontent-type:application/json\ncontent-length:13\n\n{"text":"é"}\0';
  expect(open(connect, `ACK\nid:${id}\n\n\0`).heard).toEqual([connected, message]);
  expect(first.heard).toEqual([connected, message, 'end']);
  expect(open(connect).heard).toEqual([connected]);
});

it('gives receipts, and closes after that of the farewell', () => {
  const send = 'SEND\ndestination:/queue/a\nreceipt:message-12345\n\nhello queue a\0';
  const { heard } = brokerWithPlayer().open(connect, '\n', send, 'DISCONNECT\nreceipt:77\n\n\0');
  expect(heard).toEqual([connected, 'RECEIPT\nreceipt-id:message-12345\n\n\0', 'RECEIPT\nreceipt-id:77\n\n\0', 'end']);
});

it.each([
  [['CONNECT\naccept-version:1.0\nhost:a\n\n\0'], 'Supported protocol versions are 1.2'],
  [['SEND\ndestination:/queue/a\n\n\0'], 'SEND is out of turn'],
  [[connect, 'SEND\ndestined:/queue/a\n\nHello queue a!\0'], 'SEND frame lacks the header destination'],
  [[connect, 'SEND\ndestination:/queue/a\n\nHello'], 'The frame is cut off'],
])('answers %j with an error and closes', (frames, reason) => {
  const { heard } = brokerWithPlayer().open(...frames);
  expect(heard.slice(-2)).toEqual([`ERROR\nmessage:${reason}\ncontent-type:text/plain\n\n${reason}\0`, 'end']);
});

it('lets nobody in without the token of a session that is in force', async () => {
  const { server, origin, closeAsync } = await serveAsync({ server: testServer() });
  onTestFinished(closeAsync);
  const player = server.accounts.create();
  server.accounts.openSession(player);
  const token = server.broker.tokenOf(player);
  server.accounts.expireSession(player);
  const socket = new WebSocket(`${origin.replace('http', 'ws')}/realtime?token=${token}`);
  await expect(once(socket, 'open')).rejects.toThrow('401');
  const poll = await fetch(`${origin}/realtime-poll?token=${token}&channel=1&open=true`, { method: 'POST' });
  expect(poll.status).toBe(401);
});
