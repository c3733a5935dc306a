import { WebSocketServer } from 'ws';
import { fromUtf8 } from '#core/utf8';
import { ApiResponseConstants } from '#framework/api/pipeline/apiErrors';
import { BinaryFrameCodec } from '#net/realtime/transport/BinaryFrameCodec';
import { ErrorCodes, type Player, refuse, routes, type StandInPart } from '../answers';
import type { Asked } from '../Router';
import type { BrokerSession } from './BrokerSession';
import { PolledChannel } from './PolledChannel';

/** Unlike the game's servers, the realtime service does not tell a replaced session from an expired one. */
function playerOf({ fields, server }: Asked): Player {
  try {
    const { session_token: sessionToken, user_Id: userId, session_Id: sessionId } = fields;
    return server.accounts.bySession({ sessionToken, userId, sessionId });
  } catch {
    return refuse(ApiResponseConstants.SESSION_EXPIRED, 'the session is not in force');
  }
}

const matching = routes({
  'POST /api/messaging/matching': (asked) => {
    const { server, url } = asked;
    const token = server.broker.tokenOf(playerOf(asked));
    return {
      endpoint: `${url.origin.replace('http', 'ws')}/realtime?token=${token}`,
      polling: `${url.origin}/realtime-poll?token=${token}`,
    };
  },
});

const pushes: StandInPart = ({ broker, pushed, accounts, closing }) => {
  pushed.add(broker.push, broker);
  accounts.sessionEnded.add(broker.signOut, broker);
  closing.add(broker.close, broker);
};

const webSockets: StandInPart = ({ broker, upgrades }) => {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 8 * 1024 * 1024 });
  upgrades.set('/realtime', (request, stream, head) => {
    const player = broker.playerAt(request.url!);
    if (!player) {
      stream.on('error', () => stream.destroy()).end('HTTP/1.1 401 Unauthorized\r\nConnection: close\r\n\r\n');
      return;
    }
    sockets.handleUpgrade(request, stream, head, (socket) => {
      let binary = false; // as the client speaks
      const session = broker.open(player, {
        send: (message) => socket.send(message, { binary }),
        close: () => socket.close(1000),
        cut: () => socket.terminate(),
      });
      socket.on('message', (data: Buffer, isBinary) => {
        binary = isBinary;
        session.receive(data.toString());
      });
      socket.on('error', () => session.cut()).on('close', () => session.end());
    });
  });
};

const longPolling: StandInPart = (server) => {
  const { broker } = server;
  const latest = new Map<Player, { id: string | undefined; channel: PolledChannel; session: BrokerSession }>();

  const open = ({ url, fields }: Asked) => {
    const player =
      broker.playerAt(url.href) ?? refuse(ApiResponseConstants.SESSION_EXPIRED, 'the token is not in force');
    const channel = new PolledChannel();
    latest.set(player, { id: fields.channel, channel, session: broker.open(player, channel) });
  };
  // A channel's id is as secret as the token, and lets its last messages be fetched after the session has ended.
  const find = ({ fields }: Asked) =>
    [...latest.values()].find(({ id }) => id && id === fields.channel) ??
    refuse(ErrorCodes.NOT_FOUND, 'no such channel');

  server.route('POST /realtime-poll', (asked) => {
    if (asked.fields.open) open(asked);
    const { session } = find(asked);
    for (const { data } of BinaryFrameCodec.decodeMessages(asked.bytes)) session.receive(fromUtf8(data));
    if (asked.fields.close) session.close();
    return new Response(null, { status: 204 });
  });
  server.route('GET /realtime-poll', async (asked) => {
    const batch = await find(asked).channel.pollAsync(Number(asked.fields.received), asked.request.signal);
    return new Response(batch, { headers: { 'content-type': 'application/octet-stream' } });
  });
};

export default [matching, pushes, webSockets, longPolling];
