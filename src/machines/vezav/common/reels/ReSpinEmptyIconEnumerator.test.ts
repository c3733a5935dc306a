import { expect, test } from 'vitest';
import { SpinResponse } from '../../../framework/core/answers/SpinResponse';
import { ReSpinEmptyIconEnumerator } from './ReSpinEmptyIconEnumerator';

const icons = { emptyIconId: 11, respinEmptyIconId: 12, highIcons: [3, 4], wildIcons: [2, 22], respinCashIconId: 16 };

test.each([
  { reSpinCount: 0, landed: [expect.toBeOneOf([3, 4]), 2, 22, expect.toBeOneOf([3, 4])] },
  { reSpinCount: 3, landed: [12, 16, 22, 12] },
])('empty cells and wilds land otherwise with $reSpinCount re-spins to come', ({ reSpinCount, landed }) => {
  const isReSpins = { isSatisfied: (response?: SpinResponse) => !!response?.reSpinCount };
  const enumerator = new ReSpinEmptyIconEnumerator(
    { icons },
    1,
    4,
    { getCondition: () => isReSpins },
    { current: Object.assign(new SpinResponse(), { reSpinCount }), previous: undefined },
  );
  const tape = [11, 2, 22, 11];
  enumerator.setWinTapes(0, tape);
  for (const line of tape.keys()) enumerator.setMappedWinIndex(0, line, line);
  expect([tape.map((_, line) => enumerator.getNext(0, line)), tape]).toEqual([landed, [11, 2, 22, 11]]);
});
