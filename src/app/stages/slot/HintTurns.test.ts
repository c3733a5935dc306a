import { afterEach, expect, test, vi } from 'vitest';
import { CoreModule } from '#core/CoreModule';
import { LifetimeScope } from '#core/di/LifetimeScope';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { BlockingActionCommandBuilder } from '#framework/services/blocking/BlockingActionCommandBuilder';
import { BlockingActionQueue } from '#framework/services/blocking/BlockingActionQueue';
import { BlockingActionsModule } from '#framework/services/blocking/BlockingActionsModule';
import { HintTurns } from './HintTurns';

const { MachinePopup, RateUs_Popup } = BlockingActionCommandType;

afterEach(() => void vi.useRealTimers());

const create = () =>
  new LifetimeScope('test', (builder) => {
    builder.registerModule(new CoreModule()).registerModule(new BlockingActionsModule());
    builder.registerType(HintTurns).singleInstance();
  });

test('a question waits until the hint beside the reels has gone, and nothing else does', async () => {
  vi.useFakeTimers();
  using scope = create();
  const shown: string[] = [];
  const add = (name: string, type: BlockingActionCommandType) =>
    scope
      .resolve(BlockingActionQueue)
      .addAction(
        new BlockingActionCommandBuilder(() => shown.push(name), type, BlockingActionSource.AsyncPopup).build(),
      );
  const turn = await scope.resolve(HintTurns).lockAsync();
  add('question', RateUs_Popup);
  add('popup', MachinePopup);
  await vi.runAllTimersAsync();
  expect(shown).toEqual(['popup']);
  turn.dispose();
  await vi.runAllTimersAsync();
  expect(shown).toEqual(['popup', 'question']);
});

test('a hint that can wait comes when no page stands over the machine, also one that opened while it waited', async () => {
  vi.useFakeTimers();
  using scope = create();
  const hints = scope.resolve(HintTurns);
  const other = hints.takeNow();
  let isShown = false;
  const showing = hints.lockAtRestAsync().then(() => (isShown = true));
  const page = scope.resolve(BlockingActionQueue).openPage();
  other.dispose();
  await vi.advanceTimersByTimeAsync(5000);
  expect(isShown).toBe(false);
  page.dispose();
  await vi.advanceTimersByTimeAsync(1000);
  expect(isShown).toBe(true);
  await showing;
});

test('a hint waits for all those that could not wait', async () => {
  vi.useFakeTimers();
  using scope = create();
  const hints = scope.resolve(HintTurns);
  const hint = hints.takeNow();
  const other = hints.takeNow();
  let isShown = false;
  const showing = hints.lockAsync().then(() => (isShown = true));
  hint.dispose();
  await vi.runAllTimersAsync();
  expect(isShown).toBe(false);
  other.dispose();
  await showing;
});
