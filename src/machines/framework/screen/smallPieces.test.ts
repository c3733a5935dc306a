import { expect, test } from 'vitest';
import { construct, stub } from '#core/di/testing';
import { IReSpinsCountProvider } from '../net/spin/ReSpinsCountProvider';
import { MachinePackageNames } from './assets/MachinePackageNames';
import { ReelCheatNameConvention } from './cheats/ReelCheatNameConvention';

test.each([
  [321, false, 'game321_portrait'],
  [321, true, 'game321'],
  [137, false, 'game137'],
])('machine %i (on the web: %s) has the package %s', (id, isWeb, name) => {
  expect([
    MachinePackageNames.toMachinePackageName(id, isWeb),
    MachinePackageNames.toCommonMachinePackageName(id, isWeb),
  ]).toEqual([name, `game${id}_common`]);
});

test.each([
  [0, 0, 'ReplicationCheat'],
  [2, 0, 'NoCheat'],
  [4, 0, 'SkipFreeSpins'],
  [4, 2, 'NoCheat'],
])('reel %i with %i re-spins left has the cheat %s', (reel, reSpinsCount, name) => {
  expect(
    construct(ReelCheatNameConvention, [], stub(IReSpinsCountProvider, { reSpinsCount })).getCheatForReel(reel),
  ).toBe(name);
});
