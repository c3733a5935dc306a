import { expect, test } from 'vitest';
import { toRows } from '../../core/answers/iconMatrices';
import { DistinctRandomIconsGenerator } from '../data/randomIcons';
import { ReelSetsConfig, WalkingWildFreeSpinsReelsFormatter } from '../data/reelStrips';
import { DefaultIconEnumerator } from './DefaultIconEnumerator';
import {
  CorrectingIconEnumerator,
  DenominationIconEnumerator,
  FakeIconsReplacingIconEnumerator,
  MultiEngineIconEnumerator,
  NudgingWildSymbolEnumerator,
  ReelReplacingIconEnumerator,
} from './enumeratorVariants';
import { SmartFakeReelsIconEnumerator } from './SmartFakeReelsIconEnumerator';
import { SuperSymbol } from './SuperSymbol';
import { SymbolEnumerator } from './SymbolEnumerator';

const nudging = new NudgingWildSymbolEnumerator(1, 3, [], () => 9, []);
nudging.setNudgingActive(0, true);
const replacing = Object.assign(new ReelReplacingIconEnumerator(1, 3, 0, [7]), { enableReelReplacing: true });

// The strip is 20 to 29, and the stop icons 18, 19 and 28 stand at the positions 0 to 2. Position -1 reads as 2^32 - 1.
test.each([
  ['default', new DefaultIconEnumerator(1, 3), [25, 18, 19, 28, 23, 29]],
  ['correcting', new CorrectingIconEnumerator(1, 3), [9, 18, 3, 12, 7, 29]],
  [
    'denomination',
    new DenominationIconEnumerator(1, 3, { getReplacedIcon: (icon) => -icon }),
    [-25, 18, 19, 28, -23, -29],
  ],
  ['second engine', new MultiEngineIconEnumerator(1, 3, 0, 1), [25, 18, 18, 18, 23, 29]],
  ['fake icons', new FakeIconsReplacingIconEnumerator(1, 3, [19, 23], 6, 1), [25, 18, 6, 28, 23, 29]],
  ['replacing', replacing, [25, 7, 7, 7, 23, 29]],
  [
    'smart',
    new SmartFakeReelsIconEnumerator(1, 3, { iconReplaceRules: new Map([[23, [40]]]) }),
    [25, 18, 19, 28, 40, 29],
  ],
  ['nudging', nudging, [-1, 18, 19, 28, -1, -1]],
])('the %s enumerator', (_name, enumerator, expected) => {
  enumerator.setSpinedReels(toRows([Array.from({ length: 10 }, (_, at) => 20 + at)]));
  enumerator.setWinTapes(0, [18, 19, 28]);
  for (const line of [0, 1, 2]) enumerator.setMappedWinIndex(0, line, line);
  expect([-1, 0, 1, 2, 3, 19].map((position) => enumerator.getNext(0, position))).toEqual(expected);
});

test('a wide symbol is packed only within its group, and the first variant that fits wins', () => {
  const symbols = [new SuperSymbol(14, 2, 2), new SuperSymbol(14, 2)];
  const grid = [
    [14, 14, 3],
    [14, 14, 14],
    [14, 14, 3],
  ];
  new SymbolEnumerator(3, 3, symbols, () => 9, [[0, 1], [2]]).mapFullSymbols(grid);
  expect(grid).toEqual([
    [-1, 1422, 3],
    [-1, -1, 14],
    [-1, 1421, 3],
  ]);
  expect(() => new SuperSymbol(100, 2)).toThrow('GetComplexIndex');
});

test('a reel set has as many rows as its shortest strip is long', () => {
  const config = new ReelSetsConfig();
  config.load({
    Sets: [
      {
        setId: 1,
        reels: [
          [1, 2, 3],
          [4, 5],
          [6, 7, 8],
        ],
      },
    ],
  });
  expect(config.sets[0]!.getTransposedReels()).toEqual([
    [1, 4, 6],
    [2, 5, 7],
  ]);
});

test.each([
  [0, [17, 4, 5]],
  [2, [3, 17, 17]],
  [3, [3, 4, 17]],
])('walking wilds on line %i stay within the reel', (line, expected) => {
  expect(
    new WalkingWildFreeSpinsReelsFormatter().getFreeSpinsReels({ isWalkingWildMinigame: true }, line, [[3, 4, 5]]),
  ).toEqual([expected]);
});

test('distinct icons use up their range, and more are refused', () => {
  const generator = new DistinctRandomIconsGenerator(4, 3);
  expect([new Set(generator.getRandomIcons(3)), generator.getRandomIcons(4)]).toEqual([new Set([4, 5, 6]), []]);
});
