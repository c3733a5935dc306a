import { expect, test } from 'vitest';
import { DisposableStore } from './DisposableStore';
import { recordLog } from './logging/testing';
import { Handle } from './tasks/Handle';

function noting() {
  const ended: string[] = [];
  return { ended, named: (name: string) => new Handle(() => ended.push(name)) };
}

test('disposes the latest first and goes on after one that throws', () => {
  using log = recordLog();
  const { ended, named } = noting();
  const failing = new Handle(() => expect.fail('broken'));
  new DisposableStore(named('first'), failing, undefined, named('last')).dispose();
  expect(ended).toEqual(['last', 'first']);
  expect(log.errors).toEqual([expect.stringContaining('Handle failed when it was disposed')]);
});

test('stays open after clear, and disposes at once what comes after its end', () => {
  const { ended, named } = noting();
  const store = new DisposableStore(named('cleared'));
  store.clear();
  store.add(named('held'));
  expect(ended).toEqual(['cleared']);
  store.dispose();
  store.add(named('late'));
  expect(ended).toEqual(['cleared', 'held', 'late']);
});
