import { expect, test, vi } from 'vitest';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, playMachine } from '#test/playMachine';

testMachine(348);

test('wilds with coins lie over their cells when the reels start, and have walked to the next ones', async () => {
  const client = await machineClient(348);
  await client.open();
  const { gameEnvironment, stateMachine } = client.slot();
  const icons = gameEnvironment.slotScene.findByIdAs(ContainerNode, 'cash_holder')!.findAllByPattern('icon_{0}');
  const lying = () => icons.flatMap((icon, cell) => (icon.isInState('cash_static') ? [cell] : []));
  const landed = () => {
    const { viewReels } = stateMachine.stop.currentResponse;
    return icons.flatMap((_, cell) => (viewReels[cell % 5]![Math.floor(cell / 5)] === 20 ? [cell] : []));
  };
  const steps: [number[], number[]][] = [];
  stateMachine.getState('MoveWalkingIcons').exited.add(() => steps.push([lying(), landed()]), steps);
  client.player.setNextOutcome('slotRule', 'freeSpins');
  await client.spin();
  await client.rest();
  expect(steps.length).toBeGreaterThanOrEqual(5);
  for (const [shown, due] of steps) expect(shown).toEqual(due);
  expect(lying(), 'at rest').toEqual([]);
});

test('re-spins go on with their own icons after a reload', async () => {
  const client = await machineClient(348);
  await client.open();
  client.player.setNextOutcome('slotRule', 'holdAndSpin');
  await client.spin();
  await client.playUntil(() => client.seat.last!.reSpinCount === 2, 'the re-spins did not start');
  await client.start();
  await client.playUntil(() => client.slot().stateMachine.getActiveState()?.id === 'Respin', 'they did not go on');
  const engine = client.slot().gameEnvironment.reelEngines[1]!;
  const shown = Array.from({ length: 15 }, (_, cell) => engine.getShownIcon(cell % 5, Math.floor(cell / 5)));
  expect(shown.filter((icon) => icon !== 11).every((icon) => icon >= 36 && icon <= 39)).toBe(true);
  await client.rest();
  client.expectInOrder();
});

test('one panel counts the free spins, and in their place the re-spins', async () => {
  const series = { viewReels: [16, 16, 16].map((icon) => [icon, icon, 3, 4, 5]), stickyIndexes: [0, 1, 5, 6, 10, 11] };
  const client = await playMachine(348, (game) => [scatterWin(game, 1, 2), { ...series, reSpinCount: 3 }, series, {}]);
  const states = ['show_fs', 'show_rs', 'update_rs', 'show_rs', 'show_fs', 'default'];
  const seen = client.seen('node respin_panel');
  expect(seen.filter((state, index) => state !== seen[index - 1])).toEqual(
    states.map((state) => `node respin_panel ${state}`),
  );
});

test('re-spins and free spins each have music of their own, from their start to their end', async () => {
  const client = await machineClient(348);
  await client.open();
  const heard: string[] = [];
  const { soundsScene } = client.slot().gameEnvironment;
  const findById = soundsScene.findById.bind(soundsScene);
  const music = new Map(
    ['free_spins_bg', 're_spins_bg'].map((id) => {
      const turn = (isOn: boolean) => {
        if (sound.isPlaying !== isOn) heard.push(`${id} ${(sound.isPlaying = isOn)}`);
      };
      const sound = { isPlaying: false, play: () => turn(true), stop: () => turn(false) };
      return [id, { extractSound: () => sound, isControlNode: () => false } as unknown as AbstractNode];
    }),
  );
  vi.spyOn(soundsScene, 'findById').mockImplementation((id) => music.get(id) ?? findById(id));
  for (const rule of ['holdAndSpin', 'freeSpins']) {
    client.player.setNextOutcome('slotRule', rule);
    await client.spin();
    await client.rest();
  }
  expect(heard).toEqual(['re_spins_bg true', 're_spins_bg false', 'free_spins_bg true', 'free_spins_bg false']);
});
