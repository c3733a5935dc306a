import { expect, test } from 'vitest';
import { construct, stub } from '#core/di/testing';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import { testMachine } from '#test/machines/testMachine';
import { IReSpinsCountProvider } from '../../framework/net/spin/ReSpinsCountProvider';
import { IconIndex } from '../../framework/reels/data/cells';
import type { IReelEngine } from '../../framework/reels/engine/IReelEngine';
import { AnimationLinesDataItem } from '../../framework/wins/presentation/animationData';
import type { LinesWin } from '../../framework/wins/presentation/blinkActions';
import { SlotBIconBatchSoundAction, SlotBReelCheatNameConventions } from './machine';

testMachine(935);

class Heard extends SlotBIconBatchSoundAction {
  get name() {
    return (this.sound as unknown as { name: string } | undefined)?.name;
  }
}

test.each([
  ['the preferred icon that is listed first', [7, 4, 3], 'icon3'],
  ['another one where the preferred icon has no sound', [5, 8], 'icon8'],
  ['nothing for an empty line', [], undefined],
])('a line sounds %s', (_what, icons, expected) => {
  const getIconSound = (icon: number) =>
    icon === 5 ? undefined : ({ name: `icon${icon}` } as unknown as ISoundPlayer);
  const engine = { iconModel: { getIconSound } } as unknown as IReelEngine;
  const item = new AnimationLinesDataItem(
    [],
    icons.map((icon, reel) => new IconIndex(reel, 0, icon)),
  );
  const action = new Heard({ engine } as LinesWin, item, [3, 4, 5, 6]);
  expect(action.name).toBe(expected);
});

test('each reel has its place in the list of cheats', () => {
  const names = construct(SlotBReelCheatNameConventions, [], stub(IReSpinsCountProvider, { reSpinsCount: 0 }));
  // The list has four entries, and a place beyond them means no cheat.
  expect([0, 1, 4, 7].map((reel) => names.getCheatForReel(reel))).toEqual([
    'ReplicationCheat',
    'CheatConfigFromDevice',
    'NoCheat',
    'NoCheat',
  ]);
});
