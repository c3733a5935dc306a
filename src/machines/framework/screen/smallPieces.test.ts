import { expect, test, vi } from 'vitest';
import { construct, stub } from '#core/di/testing';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { IReSpinsCountProvider } from '../net/spin/ReSpinsCountProvider';
import { MachinePackageNames } from './assets/MachinePackageNames';
import { ReelCheatNameConvention } from './cheats/ReelCheatNameConvention';
import { AvatarSceneOperations } from './controls/AvatarSceneOperations';

test.each([
  [-3, '0'],
  [6, '6'],
  [7, '1'],
  [12, '0'],
])('avatar %i shows the built-in avatar %s', (index, state) => {
  const postStateMachineEvent = vi.fn<(name: string) => void>();
  AvatarSceneOperations.assingBultinAvatar({ postStateMachineEvent } as unknown as ControlNode, index, false);
  expect(postStateMachineEvent).toHaveBeenCalledWith(state);
});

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
