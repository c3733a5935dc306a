import { expect, test } from 'vitest';
import { headlessGame } from '#test/headlessGame';
import type { AbstractAction } from './AbstractAction';
import { ActionActivator } from './ActionActivator';
import { EmptyIntervalAction } from './EmptyIntervalAction';
import { ParallelInterval } from './ParallelInterval';
import { RepeatInterval } from './repeatActions';
import { SequenceInterval } from './SequenceInterval';

const parallel = (...actions: AbstractAction[]) => new ParallelInterval(actions);
const sequence = (...actions: AbstractAction[]) => new SequenceInterval(actions);
const pause = (milliseconds: number) => new EmptyIntervalAction(milliseconds);

// The frames are 20 ms long, and the shared action takes 300 ms.
test.each<[string, (shared: AbstractAction) => AbstractAction[], number[]]>([
  ['three times in a group', (shared) => [parallel(shared, shared, shared)], [300]],
  ['in two sequences of a group', (shared) => [parallel(sequence(shared), sequence(shared, pause(100)))], [400]],
  ['in two sequences that run apart', (shared) => [sequence(shared), sequence(shared)], [300, 300]],
  ['begun again by a later owner', (shared) => [sequence(shared), sequence(pause(100), shared)], [400, 400]],
  ['repeated by another owner', (shared) => [new RepeatInterval(shared, 2), sequence(shared)], [600, 300]],
])('an action keeps its length when it is %s', (_where, ownersOf, expected) => {
  const { game, play } = headlessGame();
  const endTimes: number[] = [];
  for (const [index, owner] of ownersOf(pause(300)).entries()) {
    owner.done.add(() => (endTimes[index] = game.gameTime.totalTime), owner);
    new ActionActivator(game.framePulse, owner).start();
  }
  play(1000);
  expect(endTimes).toEqual(expected);
});

test('a shared action goes on for one owner when the other is stopped', () => {
  const { game, play } = headlessGame();
  const shared = pause(300);
  const [staying, leaving] = [0, 1].map(() => new ActionActivator(game.framePulse, sequence(shared)));
  staying!.start();
  leaving!.start();
  play(100);
  leaving!.stop();
  play(200);
  expect(staying!.started).toBe(false);
});
