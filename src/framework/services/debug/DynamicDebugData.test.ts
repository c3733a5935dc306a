import { expect, test, vi } from 'vitest';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { GameTime } from '#engine/scene/GameTime';
import { DebugLine } from './DebugData';
import { DynamicAsyncDebugData, DynamicDebugData } from './DynamicDebugData';

const frame = Object.assign(new GameTime(), { elapsedTime: 16.7 });

test('a line is computed in the first frame, and then whenever its interval is full', () => {
  const refreshedIn: number[] = [];
  class Line extends DynamicDebugData {
    protected updateDebugLine({ frameId }: GameTime) {
      return DebugLine.create(`refresh ${refreshedIn.push(frameId)}`);
    }
  }
  const line = new Line(1000);
  const held = line.data;
  for (frame.frameId = 1; frame.frameId <= 130; frame.frameId++) line.update(frame);
  expect([refreshedIn, held.text]).toEqual([[1, 63, 126], 'refresh 3']);
});

test('a slow line is not asked again while its answer is under way', async () => {
  const answer = new TaskCompletionSource<DebugLine>();
  const ask = vi.fn(() => answer.task);
  class Line extends DynamicAsyncDebugData {
    protected updateDebugLineAsync = ask;
  }
  const line = new Line(1000);
  for (let count = 0; count < 5; count++) line.update(frame);
  answer.setResult(DebugLine.create('ready'));
  await answer.task;
  expect([ask.mock.calls.length, line.data.text]).toEqual([1, 'ready']);
});
