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

test('a question waits until the hint beside the reels has gone, and nothing else does', async () => {
  vi.useFakeTimers();
  using scope = new LifetimeScope('test', (builder) => {
    builder.registerModule(new CoreModule()).registerModule(new BlockingActionsModule());
    builder.registerType(HintTurns).singleInstance();
  });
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
