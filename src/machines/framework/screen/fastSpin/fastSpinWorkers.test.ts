import { expect, test, vi } from 'vitest';
import { ISlotIdStorage } from '#app/stages/slot/SlotIdStorage';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FastSpinConfiguration } from '#framework/api/assets/machineItems';
import { IFastSpinConfigurationProvider } from '#framework/api/slots/FastSpinConfigurationProvider';
import { headlessClient } from '#test/headlessClient';
import { IProgressController } from '../../components/progress/IProgressController';
import type { IWorker } from '../../core/states/IWorker';
import { ISlotActionProvider } from '../../wins/spins/ISlotActionProvider';
import { FastSpinDataProvider } from './FastSpinDataProvider';
import { FastSpinAwareProgressWorker, NonFastSpinActionWorker, SlotActionWorker } from './fastSpinWorkers';
import { IFastSpinDataProvider } from './IFastSpinDataProvider';

test.each([
  [SlotActionWorker, true, { isStarted: true, waits: true }],
  [NonFastSpinActionWorker, false, { isStarted: true, waits: true }],
  [NonFastSpinActionWorker, true, { isStarted: false, waits: false }],
  [FastSpinAwareProgressWorker, false, { isStarted: true, waits: true }],
  [FastSpinAwareProgressWorker, true, { isStarted: true, waits: false }],
])('%o with fast spin %s does %j', async (type, isFastSpinFeatureEnabled, expected) => {
  const progress = new TaskCompletionSource();
  const getAction = vi.fn(() => new DelayAction(1000));
  const updateProgressAsync = vi.fn(() => progress.task);
  const register = (builder: ContainerBuilder) => {
    builder.register(ISlotActionProvider, () => ({ getAction }));
    builder.register(IProgressController, () => ({ updateProgressAsync }) as unknown as IProgressController);
    builder.register(IFastSpinDataProvider, () => ({ isFastSpinFeatureEnabled }) as IFastSpinDataProvider);
  };
  const client = await headlessClient(register);
  let waits = true;
  const worker = client.scope.create(type as new () => IWorker);
  const working = worker.doWorkAsync(CancellationToken.NONE).then(() => (waits = false));
  await client.wait(500);
  expect({ isStarted: getAction.mock.calls.length + updateProgressAsync.mock.calls.length > 0, waits }).toEqual(
    expected,
  );
  progress.trySetResult();
  await client.play(working);
});

test('settings that come after the machine has opened count', async () => {
  const { scope } = await headlessClient();
  const fastSpin = scope.create(FastSpinDataProvider);
  const settings = Object.assign(new FastSpinConfiguration(), { spinSpeedMultiplier: 2 });
  const { currentSlotId } = scope.resolve(ISlotIdStorage);
  scope.resolve(IFastSpinConfigurationProvider).setConfiguration(new Map([[currentSlotId, settings]]));
  expect(fastSpin.timeScale).toBe(2);
});
