import { expect, it, vi } from 'vitest';
import { construct, stub } from '#core/di/testing';
import { Logger } from '#core/logging/Logger';
import { recordLog } from '#core/logging/testing';
import { Signal } from '#core/signals/Signal';
import { Message } from '../Message';
import { StompAcknowledgeMode } from '../stomp/acknowledgements';
import { StompHeartbeatSettings } from '../stomp/StompHeartbeatSettings';
import { StompProtocolFactory } from '../stomp/StompProtocolFactory';
import { KeyedValueStore } from '../tools/KeyedValueStore';
import { LogContext } from '../tools/LogContext';
import { TransportFactory } from '../transport/TransportFactory';
import { CompressionSettings, TransferMode, TransportType } from '../transport/transportSettings';
import { ConnectionStartParameters } from './ConnectionStartParameters';
import { CorewellConnection } from './CorewellConnection';

const logContext = new LogContext((name) => new Logger(name));
const logging = stub(LogContext, { getLogger: (...values) => logContext.getLogger(...values) });

/** A connection that has sent CONNECT and waits for the answer. */
async function connecting() {
  const transport = {
    receiving: new Signal<[string]>(),
    stopped: new Signal<[Error?]>(),
    start: async () => {},
    send: vi.fn(),
    stop: vi.fn(async () => {}),
  };
  const settings = {
    destination: '/queue/a',
    serverAckEnabled: true,
    clientAckMode: StompAcknowledgeMode.AUTO,
    heartbeat: new StompHeartbeatSettings(),
    heartbeatSendShare: 1,
    stopHandshakeTimeout: 3000,
  };
  const protocols = construct(StompProtocolFactory, [settings], logging);
  const transports = stub(TransportFactory, { createTransport: () => transport });
  const connection = construct(CorewellConnection<Message>, [protocols], logging, transports);
  const parameters = new ConnectionStartParameters(
    'ws://host/',
    new CompressionSettings(),
    TransportType.WEB_SOCKET,
    TransferMode.TEXT,
    new KeyedValueStore(),
  );
  const start = connection.start(parameters);
  await expect.poll(() => transport.send).toHaveBeenCalled();
  return { connection, transport, parameters, start };
}

it('refuses to send or to start again while it connects, and stops its transport when the handshake fails', async () => {
  const { connection, transport, parameters, start } = await connecting();
  await expect(connection.send(new Message(''))).rejects.toThrow("'Connected' state, actual state value 1.");
  await expect(connection.start(parameters)).rejects.toThrow('not in the Initial state.');
  transport.receiving.emit('ERROR\n\nno\0');
  await expect(start).rejects.toThrow('Connect refused: no');
  expect(transport.stop).toHaveBeenCalledExactlyOnceWith(true);
  expect(transport.receiving.listenerCount + transport.stopped.listenerCount).toBe(0);
});

it('drops a message before the handshake, raises one that follows it at once, and logs a failing listener', async () => {
  using log = recordLog();
  const { connection, transport, start } = await connecting();
  connection.messageReceived.add((_connection, { payload }) => expect.unreachable(payload), log);
  for (const frame of ['MESSAGE\n\nearly\0', 'CONNECTED\nversion:1.2\n\n\0', 'MESSAGE\n\nprompt\0']) {
    transport.receiving.emit(frame);
  }
  await start;
  expect(log.warnings).toEqual([expect.stringContaining('Message received, but connection is not connected')]);
  expect(log.errors).toEqual([expect.stringMatching(/Exception thrown from 'Received' event handler.*prompt/s)]);
});
