import { expect, test } from 'vitest';
import { construct, stub } from '#core/di/testing';
import { IconIndex } from '../../../framework/reels/data/cells';
import {
  IMysteryIconProvider,
  IMysteryReplacer,
  LastMysteryReplacer,
  MysteryIconEnumerator,
  MysteryReplacingFakeReelsProvider,
  ReelMysteryReplacer,
} from './mysteryIcons';

const revealed = () => {
  const replacer = new LastMysteryReplacer([12, 13], 9);
  replacer.reveal([new IconIndex(0, 0, 5)]);
  return replacer;
};
const perReel = () =>
  construct(ReelMysteryReplacer, [12], stub(IMysteryIconProvider, { getIconForReel: (reel) => reel + 6 }));

test.each([
  ['what the last ones have hidden', revealed, '3,5,5 5,4,5'],
  ['one icon on each reel', perReel, '3,6,6 7,4,13'],
])('the mystery icons that spin past show %s', (_what, createReplacer, expected) => {
  const strips = {
    getFakeReels: () => [
      [3, 12, 12],
      [12, 4, 13],
    ],
  };
  const provider = construct(MysteryReplacingFakeReelsProvider, [strips], stub(IMysteryReplacer, createReplacer()));
  expect(provider.getFakeReels().join(' ')).toBe(expected);
});

test('each mystery icon of the strips becomes one of its own replacements, and the answer keeps it', () => {
  const mysteryIconReplacementsMapping = new Map([
    [12, [5, 6]],
    [13, [7]],
  ]);
  const enumerator = new MysteryIconEnumerator(3, 1, { mysteryIconReplacementsMapping });
  const rows = Array.from({ length: 50 }, () => [12, 13, 4]);
  enumerator.setSpinedReels(rows);
  const shown = [0, 1, 2].map((reel) => new Set(rows.map((_row, line) => enumerator.getStripIcon(reel, line))));
  expect([shown, rows[0]]).toEqual([
    [new Set([5, 6]), new Set([7]), new Set([4])],
    [12, 13, 4],
  ]);
});
