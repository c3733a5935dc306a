import { setImmediate } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { LobbyStageRunEvent } from '#app/lobby/lobbyEvents';
import type { IStage } from '#app/stages/IStage';
import { IStageHolder } from '#app/stages/IStageHolder';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { EventAggregator } from '#core/bus/EventAggregator';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { construct, stub } from '#core/di/testing';
import { TimeoutException } from '#core/errors';
import { FileConsistentKeyValueStorage } from '#core/storage/FileConsistentKeyValueStorage';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { MemoryStorage } from '#core/storage/IDeviceStorage';
import { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import { CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { Handle } from '#core/tasks/Handle';
import { SkuReward } from '#framework/api/rewards/SkuReward';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IGameSession } from '#framework/services/session/IGameSession';
import { IRewardsReader } from '../IRewardsReader';
import { IRewardsPresenter } from './RewardsPresenter';
import { UntoldPrizes } from './UntoldPrizes';

/** `giveUp` says which turns among the popups end before anything shows. */
function start(giveUp = (_turn: number) => false) {
  const oneAtATime = new AsyncSemaphore();
  const titles: unknown[] = [];
  const keptBack = new Set<number>();
  const events = new EventAggregator();
  let turns = 0;
  const stage = new CancellationTokenSource();
  const untold = construct(
    UntoldPrizes,
    [],
    stub(IConsistentKeyValueStorage, new FileConsistentKeyValueStorage(undefined, new MemoryStorage())),
    stub(IGameSession, {
      keepBack: (amount) => {
        keptBack.add(amount);
        return new Handle(() => keptBack.delete(amount));
      },
    }),
    stub(IEventAggregator, events),
    stub(IRewardsReader, { getSkuRewardsFromBenefitsAsync: async () => SkuRewards.ofCoins(5) }),
    stub(IRewardsPresenter, {
      showAsync: async (_rewards, showing) => {
        titles.push(showing?.title);
        if (!stage.isCancellationRequested) showing?.onRead?.();
        await setImmediate(); // The balance is read.
      },
    }),
    stub(IStageHolder, {
      get currentStage() {
        return { stageCancellationToken: stage.token } as IStage;
      },
    }),
    stub(IPopupQueue, {
      runAsync: async (order, step) => {
        using _ = await oneAtATime.lockAsync();
        if (giveUp(turns++)) throw new TimeoutException('nothing showed');
        return order.when?.() === false ? undefined : await step(CancellationToken.NONE);
      },
    }),
  );
  return { untold, titles, events, stage, keptBack };
}
const prize = { id: 'contest 1', title: 'Place 1', rewards: [SkuReward.ofCoins(5)] };

test('news that comes again before its popup was closed is told once', async () => {
  const { untold, titles } = start();
  await Promise.all([
    untold.showAsync(prize),
    untold.showAsync(prize),
    untold.showAsync({ ...prize, id: 'contest 2' }),
  ]);
  expect(titles).toEqual(['Place 1', 'Place 1']);
});

test.each([
  ['usual popup', (untold: UntoldPrizes) => untold.showAsync(prize)],
  [
    "feature's own popup",
    (untold: UntoldPrizes) => {
      untold.add(prize);
      return untold.showOwnAsync([prize.id], () => Promise.reject(new TimeoutException('nothing showed')));
    },
  ],
])(
  'a prize whose %s could not open is told in the next lobby, and then no more; its coins come at once',
  async (what, showAsync) => {
    const { untold, titles, events, keptBack } = start((turn) => turn === 0 && what === 'usual popup');
    const showing = showAsync(untold);
    expect([...keptBack]).toEqual([5]);
    await expect(showing).rejects.toThrow('nothing showed');
    expect([...keptBack]).toEqual([]);
    for (const _lobby of ['next', 'last']) {
      events.sendMessage(new LobbyStageRunEvent());
      await setImmediate();
    }
    expect(titles).toEqual(['Place 1']);
  },
);

test('a prize whose popup went with its stage is told again in the next lobby', async () => {
  const { untold, titles, events, stage } = start();
  stage.cancel();
  await untold.showAsync(prize);
  events.sendMessage(new LobbyStageRunEvent());
  await setImmediate();
  expect(titles).toEqual(['Place 1', 'Place 1']);
});

test('a prize that was read is told no more, though its stage ends before the balance was read', async () => {
  const { untold, titles, events, stage } = start();
  const showing = untold.showAsync(prize);
  await setImmediate();
  stage.cancel();
  await showing;
  events.sendMessage(new LobbyStageRunEvent());
  await setImmediate();
  expect(titles).toEqual(['Place 1']);
});

test("a prize whose feature's own popup has waited into the next stage is told once", async () => {
  const { untold, titles, events, stage } = start();
  untold.add(prize);
  await untold.showOwnAsync([prize.id], async () => stage.cancel());
  events.sendMessage(new LobbyStageRunEvent());
  await setImmediate();
  expect(titles).toEqual([]);
});
