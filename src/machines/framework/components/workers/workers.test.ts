import { expect, test } from 'vitest';
import { LifetimeScope } from '#core/di/LifetimeScope';
import { CancellationTokenSource, isCanceled } from '#core/tasks/CancellationToken';
import { ExtraWinType } from '../../core/answers/ExtraWinType';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import { SpinResponse } from '../../core/answers/SpinResponse';
import { IBetManagerProvider } from '../../core/components/accessors';
import { IConditionRegistrar } from '../../core/states/ICondition';
import { ConditionConstants } from '../conditions/ConditionConstants';
import { ConditionProvider } from '../conditions/ConditionProvider';
import {
  FreeSpinsConditionRegistrar,
  RandomSoundConditionRegistrar,
  StandardConditionRegistrar,
} from '../conditions/conditionRegistrars';
import { FreeSpinsQuantityCalculator } from '../freeSpins/freeSpinsData';
import { JackpotIconsProvider } from '../reSpins/reSpinsData';
import { CompositeSequenceWorker, ConditionalWorker } from './compositeWorkers';

const answer = (fields: Partial<SpinResponse> = {}, freeSpins = 0) =>
  Object.assign(new SpinResponse(), fields, { freeSpins: { count: freeSpins, isBegin: false } });

function scopeWith(
  responses: { current: SpinResponse; previous: SpinResponse | undefined },
  ...registrars: (new () => IConditionRegistrar)[]
) {
  const scope = new LifetimeScope('test');
  scope.register((builder) => {
    builder.register(IResponseProvider, () => responses);
    builder.register(IBetManagerProvider, () => ({ betManager: { totalFeatureValue: 50 } }) as IBetManagerProvider);
    for (const type of [StandardConditionRegistrar, ...registrars]) builder.registerType(type).as(IConditionRegistrar);
    builder.registerType(ConditionProvider).singleInstance();
  });
  return scope;
}

test.each([
  [undefined, 10, 10, 10],
  [5, 9, 15, 5],
  [5, 6, 15, 0],
  [5, 4, 15, 0],
])('from %s free spins to %i of %i, %i are won', (before, count, totalFreeSpins, won) => {
  const scope = scopeWith({
    current: answer({ totalFreeSpins }, count),
    previous: before ? answer({}, before) : undefined,
  });
  expect(scope.create(FreeSpinsQuantityCalculator).getFreeSpinsQuantity()).toBe(won);
});

test.each([
  [51, ExtraWinType.Normal, true],
  [50, ExtraWinType.Normal, false],
  [900, ExtraWinType.BigWin, false],
])('a win of %i of the type %i has its sound: %s', (winAmount, winType, expected) => {
  const scope = scopeWith(
    { current: answer({ winAmount, winType }), previous: undefined },
    RandomSoundConditionRegistrar,
  );
  expect(scope.resolve(ConditionProvider).getCondition(ConditionConstants.RANDOM_SOUND_PLAY).isSatisfied()).toBe(
    expected,
  );
});

test('the later registrar wins, and an unknown key throws', () => {
  const conditions = scopeWith({ current: answer({}, 2), previous: undefined }, FreeSpinsConditionRegistrar).resolve(
    ConditionProvider,
  );
  expect(conditions.getCondition(ConditionConstants.IS_FREE_SPINS).isSatisfied(answer())).toBe(true);
  expect(() => conditions.getCondition('NONE')).toThrow('NONE');
});

test('a conditional worker asks anew each time, and a cancellation ends a sequence', async () => {
  const responses = { current: answer(), previous: undefined };
  const source = new CancellationTokenSource();
  const done: string[] = [];
  const worker = (name: string, then?: () => void) => ({
    doWorkAsync: async () => {
      done.push(name);
      then?.();
    },
  });
  const choice = scopeWith(responses).create(
    ConditionalWorker,
    ConditionConstants.IS_RE_SPINS,
    worker('yes'),
    worker('no'),
  );
  const steps = [
    choice,
    worker('spin', () => (responses.current.reSpinCount = 3)),
    choice,
    worker('leave', () => source.cancel()),
    choice,
  ];
  await expect(new CompositeSequenceWorker(steps).doWorkAsync(source.token)).rejects.toSatisfy(isCanceled);
  expect(done).toEqual(['no', 'spin', 'yes', 'leave']);
});

test('the first list that has an icon gives its jackpot', () => {
  const icons = new JackpotIconsProvider([[7], [6, 5], [5]]);
  expect([5, 6, 7, 99].map((icon) => icons.getJackpotId(icon))).toEqual([1, 0, 0, 0]);
});
