import { expect, test } from 'vitest';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';

testMachine(199);

test('hearts take on the colour of the re-spins and grow together, also after a reload', async () => {
  // prettier-ignore
  const viewReels = [[12, 12, 3, 4, 5], [12, 12, 6, 7, 8], [9, 3, 4, 12, 6]];
  const withGreen = { viewReels: viewReels.with(2, [9, 3, 13, 12, 6]), stickyIndexes: [0, 1, 5, 6, 12, 13] };
  const client = await machineClient(199);
  await client.open();
  const end = client.load([
    { viewReels, stickyIndexes: [0, 1, 5, 6, 13], reSpinCount: 2, reSpinModeId: 1 },
    { ...withGreen, reSpinCount: 1, reSpinModeId: 1 },
    { ...withGreen, reSpinModeId: 1, collapsingWinAmount: 600, winAmount: 600 },
  ]);
  const look = () => {
    const { slotScene } = client.slot().gameEnvironment;
    const { children } = slotScene.findByIdAs(ContainerNode, 'icons_additional_holder')!;
    return { overlays: children.length, heart: client.slot().stateMachine.stop.currentResponse.viewReels[2]![2] };
  };
  await client.spin();
  await client.playUntil(() => client.answers() === end - 1, 'the re-spins did not start');
  await client.playUntil(() => look().heart === 12, 'the green heart did not change');
  await client.playUntil(() => look().overlays === 2, 'the hearts did not grow together');

  await client.start();
  await client.playUntil(() => look().overlays === 2, 'the hearts did not come back');
  await client.rest();
  expect(look()).toEqual({ overlays: 0, heart: 12 });
  client.expectInOrder();
});

test('a card that the gems do not buy says so, and stays for sale', async () => {
  const client = await machineClient(199);
  await client.open();
  client.player.setNextOutcome('slotRule', 'market');
  await client.spin();
  const kept = client.seat.states.market as { drops: number; sold: number[]; paid: number; pot: number };
  kept.drops = 7;
  await client.playUntil(() => {
    const dearest = client.game.root.findById('card_2');
    if (dearest instanceof ButtonNode && client.canPress(dearest)) client.touch(dearest.getWorldCenterPosition());
    return client.seen('node hint').includes('node hint missing');
  }, 'nothing was said');
  expect(kept).toMatchObject({ drops: 7, sold: [] });
  await client.rest();
  expect(kept.paid).toBe(kept.pot);
  client.expectInOrder();
});

test('the panel beside the market counts the gems as the market does, with its gift and after each card', async () => {
  const client = await machineClient(199);
  await client.open();
  client.player.setNextOutcome('slotRule', 'market');
  await client.spin();
  const textOf = (parent: string, id: string) =>
    client.game.root.findByIdAs(ContainerNode, parent)?.findByIdAs(TextRendererNode, id)?.text;
  const counts = new Set<string>();
  await client.playUntil(() => {
    const gems = textOf('drops', 'txt_value');
    if (gems !== undefined) counts.add(`${gems} and ${textOf('gems_card', 'gems_txt')}`);
    return !!counts.size && gems === undefined;
  }, 'the market did not close');
  expect([...counts].filter((both) => both.split(' and ')[0] !== both.split(' and ')[1])).toEqual([]);
  expect(counts.size).toBeGreaterThan(1);
});
