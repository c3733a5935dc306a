import { afterEach, expect, test, vi } from 'vitest';
import { ExternalApiBase } from '../host/ExternalApiBase';
import { ConsolePrinter } from './ConsolePrinter';
import { LogCategoryRegistrar } from './LogCategoryRegistrar';
import { LogConfig } from './LogConfig';
import { Logger } from './Logger';
import { LogManager } from './LogManager';
import { type ILogStreamHandler, LogStreamService } from './LogStreamService';
import { PrinterList } from './PrinterList';
import { PrintLevel } from './PrintLevel';
import { redact } from './redact';
import { stackTraceOf } from './stackTrace';
import { StopwatchHelper } from './StopwatchHelper';
import { recordLog } from './testing';

afterEach(() => void vi.restoreAllMocks());

test.each([
  [{}, 0],
  [{ location: { search: '?a=1&logs' } }, 1],
  [{ app_vars: { is_developer: true } }, 1],
])("on a player's device with %j the console gets %i lines", (globals, count) => {
  vi.spyOn(ExternalApiBase, 'instance', 'get').mockReturnValue(new ExternalApiBase(globals));
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  new ConsolePrinter(false).print('slow', PrintLevel.WARNING, { fileName: 'Game.ts', lineNumber: 7 });
  expect(warn.mock.calls).toEqual(
    Array(count).fill([expect.stringMatching(/^\[[\d-]{10} [\d:]{8}\] Game.ts:7: slow$/)]),
  );
});

test('printers get a line once where that is asked, nothing beyond the filter, and despite one that fails', () => {
  const lines: string[] = [];
  const printers = new PrinterList({ print: () => expect.unreachable() });
  printers.add({ print: (message) => lines.push(message) });
  for (const message of ['a', 'a', 'b']) printers.logOnce(message, PrintLevel.INFO);
  printers.filter = PrintLevel.ERROR;
  printers.log('c', PrintLevel.WARNING);
  printers.log('d', PrintLevel.ERROR);
  expect(lines).toEqual(['a', 'b', 'd']);
});

test('a logger writes its causes, but no category that is off and nothing for the null manager', () => {
  using log = recordLog();
  const config = new LogConfig([...LogConfig.current.targets]);
  config.categories.mask &= ~config.categories.register('network');
  LogManager.DEFAULT.getLogger('Http', 1, config).info('muted');
  LogManager.NULL_LOG_MANAGER.getLogger('Early').info('muted');
  new Logger('Wheel').info('failed', new Error('outer', { cause: new Error('at /spin?session_token=abc') }));
  expect(log.entries.map(String)).toEqual([expect.stringMatching(/^Wheel: failed\n.*outer.*session_token=\*\*\*/s)]);
  expect(() => LogManager.DEFAULT.getLogger('')).toThrow('tag');
});

test('the first mask holds 31 categories', () => {
  const categories = new LogCategoryRegistrar();
  const ids = Array.from({ length: 32 }, (_id, index) => categories.register(`category ${index}`));
  expect(ids.filter((id) => !categories.isEnabled(id)).map((id) => categories.get(id))).toEqual(['category 31']);
});

test.each([
  ['GET /me?sessionId=ab12&lang=en', 'GET /me?sessionId=***&lang=en'],
  ['POST /realtime-poll?open=true&channel=ab12', 'POST /realtime-poll?open=true&channel=***'],
  ['#access_token=a.b-c', '#access_token=***'],
  ['{"refreshToken": "a b", "level": 3}', '{"refreshToken": "***", "level": 3}'],
  [String.raw`"{\"token\":\"abc\"}"`, String.raw`"{\"token\":\"***\"}"`],
  ['CONNECT\npasscode:0123456789\nhost:a', 'CONNECT\npasscode:***\nhost:a'],
  ['Authorization: Bearer abc.def.ghi', 'Authorization: ***'],
  [
    '{"senderFirstName":"Ann","fullName":"Ann Lee","name":"Maze"}',
    '{"senderFirstName":"***","fullName":"***","name":"Maze"}',
  ],
  ['{"credential_value":"10158"}', '{"credential_value":"***"}'],
  ['invited ann@example.com', 'invited ***@***'],
  ['Could not get a token: the server is away', 'Could not get a token: the server is away'],
])('%j is logged as %j', (text, shown) => expect(redact(text)).toBe(shown));

test('a huge secret is hidden like a small one', () => {
  expect(redact(`{"token":"${'a'.repeat(15e6)}"}`)).toBe('{"token":"***"}');
});

test('reports reach the handlers that want their kind, until these leave', () => {
  const heard: string[] = [];
  class RetryHandler implements ILogStreamHandler {
    approveLog = () => false;
    handleLog = () => heard.push('log');
    approveError = (kind: string) => kind === 'outOfRetries';
    handleError = (_kind: string, message: string, _details: unknown, category: string) =>
      heard.push(message, category);
    dispose = () => heard.push('disposed');
  }
  const stream = new LogStreamService();
  stream.register(RetryHandler);
  stream.log('hello');
  for (const kind of ['videoInsecure', 'outOfRetries']) stream.error(kind, kind);
  stream.unregister(RetryHandler);
  stream.error('outOfRetries', 'late');
  expect(heard).toEqual(['outOfRetries', 'uncaught', 'disposed']);
});

test('a stopwatch tells its time once', () => {
  vi.spyOn(performance, 'now').mockReturnValueOnce(0).mockReturnValue(1234.5);
  const writer = vi.fn();
  const watch = StopwatchHelper.profile('load', writer);
  watch.dispose();
  watch.dispose();
  expect(writer.mock.calls).toEqual([["load took '1,234 ms'", []]]);
});

test('stacks of all script engines read alike', () => {
  const stack = 'Error: x\n    at async Stage.run (http://a/b.js:12:5)\n    at Machine.advance (b.js:1:1)\n@c.js:3:4';
  expect(stackTraceOf({ stack } as Error)).toEqual(['at Stage.run at http://a/b.js:12', 'at <function> at c.js:3']);
});
