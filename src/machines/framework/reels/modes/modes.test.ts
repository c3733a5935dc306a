import { expect, test } from 'vitest';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { scene } from '#engine/scene/contract';
import { buildPlaceholderScene } from '#standin/art/placeholderScenes';
import { headlessGame } from '#test/headlessGame';
import type { IReelEngine } from '../engine/IReelEngine';
import { SlotModeActivationController } from './activationControllers';
import { FakeReelsSelector } from './fakeReels';
import { MultiModeSlotSwitcherBase } from './slotSwitchers';

function threeModes() {
  const { game, play } = headlessGame();
  const engines = [true, false, false].map((active) => ({ active }) as IReelEngine);
  const switcher = new (class extends MultiModeSlotSwitcherBase {
    initialize() {
      for (const [mode, engine] of engines.entries()) {
        const contract = scene({ path: 'Test/mode.object', states: { idle: 0, show: 400, hide: 200 }, nodes: {} });
        const node = buildPlaceholderScene(game, contract) as ControlNode;
        game.root.addChild(node);
        this.activationControllers.push(new SlotModeActivationController(mode, [engine], [node], 'show', 'hide'));
      }
    }
  })();
  switcher.initialize();
  return { game, play, switcher, active: () => engines.map(({ active }) => Number(active)).join('') };
}

test('an animated switch takes the modes in turn, and engines follow their animations', () => {
  const { play, switcher, active } = threeModes();
  const action = switcher.getSwitchAction(1);
  const seen: string[] = [];
  action.begin();
  for (let time = 20; !action.step(20) && time < 2000; time += 20) {
    play(20);
    if ([100, 500, 760].includes(time)) seen.push(active());
  }
  expect({ seen, isDone: action.isDone, mode: switcher.currentMode }).toEqual({
    seen: ['100', '000', '010'],
    isDone: true,
    mode: 1,
  });
});

test.each([
  [[1, 2], '011'],
  [[], '000'],
  [7, '000'],
])('switching to %j at once', (modes, expected) => {
  const { switcher, active } = threeModes();
  switcher.switch(modes);
  expect([active(), switcher.currentModes]).toEqual([expected, [modes].flat()]);
});

test('fake reels go round the strips of their size', () => {
  const selector = new FakeReelsSelector([{ reelSize: { width: 1, height: 2 }, reels: [[0], [1], [2]] }]);
  expect('0120120').toContain(selector.selectFakeReels({ width: 1, height: 2 }, 5).join(''));
  expect(() => selector.selectFakeReels({ width: 2, height: 1 }, 1)).toThrow('2x1');
});
