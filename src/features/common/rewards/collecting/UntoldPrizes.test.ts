import { expect, test } from 'vitest';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { EventAggregator } from '#core/bus/EventAggregator';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { construct, stub } from '#core/di/testing';
import { FileConsistentKeyValueStorage } from '#core/storage/FileConsistentKeyValueStorage';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { MemoryStorage } from '#core/storage/IDeviceStorage';
import { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import { CancellationToken } from '#core/tasks/CancellationToken';
import { Handle } from '#core/tasks/Handle';
import { SkuReward } from '#framework/api/rewards/SkuReward';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IGameSession } from '#framework/services/session/IGameSession';
import { IRewardsReader } from '../IRewardsReader';
import { IRewardsPresenter } from './RewardsPresenter';
import { UntoldPrizes } from './UntoldPrizes';

test('news that comes again before its popup was closed is told once', async () => {
  const oneAtATime = new AsyncSemaphore();
  const titles: unknown[] = [];
  const untold = construct(
    UntoldPrizes,
    [],
    stub(IConsistentKeyValueStorage, new FileConsistentKeyValueStorage(undefined, new MemoryStorage())),
    stub(IGameSession, { keepBack: () => new Handle() }),
    stub(IEventAggregator, new EventAggregator()),
    stub(IRewardsReader, { getSkuRewardsFromBenefitsAsync: async () => SkuRewards.ofCoins(5) }),
    stub(IRewardsPresenter, { showAsync: async (_rewards, showing) => void titles.push(showing?.title) }),
    stub(IPopupQueue, {
      runAsync: async (order, step) => {
        using _ = await oneAtATime.lockAsync();
        return order.when?.() === false ? undefined : await step(CancellationToken.NONE);
      },
    }),
  );
  const prize = { id: 'contest 1', title: 'Place 1', rewards: [SkuReward.ofCoins(5)] };
  await Promise.all([
    untold.showAsync(prize),
    untold.showAsync(prize),
    untold.showAsync({ ...prize, id: 'contest 2' }),
  ]);
  expect(titles).toEqual(['Place 1', 'Place 1']);
});
