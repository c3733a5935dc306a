import { expect, test } from 'vitest';
import { construct, stub } from '#core/di/testing';
import { recordLog } from '#core/logging/testing';
import { FileConsistentKeyValueStorage } from '#core/storage/FileConsistentKeyValueStorage';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { MemoryStorage } from '#core/storage/IDeviceStorage';
import { ServerErrorException } from '#framework/api/pipeline/apiErrors';
import { IGameSession } from '#framework/services/session/IGameSession';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';
import { UnseenTurn } from './UnseenTurn';

const newDevice = () => new FileConsistentKeyValueStorage(undefined, new MemoryStorage());

/** A game that is started on some device. Each turn sends its id and its door, and fails as often as it is told to. */
function game() {
  const storage = newDevice();
  const settings = new Map<number, Map<unknown, unknown>>();
  const sent: { id: string; door: number }[] = [];
  const failures: Error[] = [];
  const send = async (id: string, door: number) => {
    sent.push({ id, door });
    const failure = failures.shift();
    if (failure) throw failure;
    return door;
  };
  const start = (userDbId = 1, device = storage) => {
    const own = settings.get(userDbId) ?? new Map<unknown, unknown>();
    settings.set(userDbId, own);
    return construct(
      UnseenTurn<[number], number>,
      ['Maze', send],
      stub(IConsistentKeyValueStorage, device),
      stub(IUserSettingProvider, {
        get: (_type: unknown, key: unknown) => own.get(key),
        put: (key, value) => own.set(key, value),
      } as Partial<IUserSettingProvider>),
      stub(IGameSession, { sessionInfo: { userDbId } } as Partial<IGameSession>),
    );
  };
  return { start, sent, failures };
}

test('a turn is the same one until its prize was seen, also after a restart, and nobody else recalls it', async () => {
  using _log = recordLog();
  const { start, sent, failures } = game();
  failures.push(new Error('lost'), new Error('lost'));
  await expect(start().playAsync(7)).rejects.toThrow('lost');
  expect(await start(2).recallAsync()).toBeUndefined();
  const again = start();
  expect(await again.recallAsync()).toBe(7);
  expect(await again.playAsync(8)).toBe(8);
  again.end();
  expect(await start().recallAsync()).toBeUndefined();
  await again.playAsync(9);
  const [first] = sent;
  expect(sent.map(({ door }) => door)).toEqual([7, 7, 7, 8, 9]);
  expect(sent.map(({ id }) => id === first!.id)).toEqual([true, true, true, true, false]);
});

test('what the server refuses was not booked, and is asked for no more', async () => {
  using _log = recordLog();
  const { start, failures } = game();
  const refusal = new ServerErrorException({ errorCode: 409 });
  failures.push(refusal, refusal);
  await expect(start().playAsync(7)).rejects.toBe(refusal);
  expect(await start().recallAsync()).toBeUndefined();
});

test('a turn is recalled on another device, and no more on the first one then', async () => {
  const { start, sent } = game();
  await start().playAsync(7);
  const elsewhere = start(1, newDevice());
  expect(await elsewhere.recallAsync()).toBe(7);
  elsewhere.end();
  expect(await start().recallAsync()).toBeUndefined();
  expect(new Set(sent.map(({ id }) => id)).size).toBe(1);
});
