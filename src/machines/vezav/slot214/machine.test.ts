import { expect, test } from 'vitest';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { scatterWin } from '#test/machines/tapes';
import { testMachine } from '#test/machines/testMachine';
import { machineClient, playMachine } from '#test/playMachine';
import { Slot214Constants } from './Slot214Constants';

testMachine(214);

const { SHERLOCK_SPINS_MODE_ID, IRENE_SPINS_MODE_ID } = Slot214Constants;

test('each kind of free spins has its own reels, and wilds walk in only one of them', async () => {
  const told: string[] = [];
  const play = async (freeSpinModeId: number) => {
    const client = await machineClient(214, {
      onPopup: ({ rootNode }) => void told.push(...rootNode.findByType(TextRendererNode).map(({ text }) => text)),
    });
    await client.open();
    client.load((game) => [{ ...scatterWin(game, 2), freeSpinModeId }, {}, {}]);
    await client.spin();
    await client.playUntil(() => client.answers() === 2, 'the free spins did not start');
    const engines = client.slot().gameEnvironment.reelEngines.map(({ active }) => active);
    await client.rest();
    return [client.seen('state MoveWalkingIcons').length, engines];
  };
  expect(await play(SHERLOCK_SPINS_MODE_ID)).toEqual([2, [true, false]]);
  expect(await play(IRENE_SPINS_MODE_ID)).toEqual([0, [false, true]]);
  expect(told, 'the popup that both have').toContain('spins won');
  expect(told.filter((text) => text.includes('walks'))).toEqual([]);
});

test('a full meter starts the free spins of its side', async () => {
  const full = { progressiveStates: [{ id: 0, currentProgress: 6, progressiveSize: 6 }] };
  const { seen } = await playMachine(214, [
    { ...full, scatter: true, freeSpins: 1, totalFreeSpins: 1, freeSpinModeId: SHERLOCK_SPINS_MODE_ID },
    {},
  ]);
  expect(seen('node progress_side_0 win', 'popup FreeSpinsStartMessage')).toEqual([
    'node progress_side_0 win',
    'popup FreeSpinsStartMessage 1',
  ]);
});

test('the reels of the violins are there in their free spins only, however often the machine is opened', async () => {
  const client = await machineClient(214);
  await client.open();
  const activeEngines = () => client.slot().gameEnvironment.reelEngines.map(({ active }) => active);
  const end = client.load((game) => [{ ...scatterWin(game, 3), freeSpinModeId: IRENE_SPINS_MODE_ID }, {}, {}, {}]);
  await client.spin();
  await client.playUntil(() => client.answers() === end - 1, 'the free spins did not start');
  await client.start();
  await client.playUntil(() => client.answers() === end, 'they did not go on');
  expect(activeEngines()).toEqual([false, true]);
  await client.rest();
  await client.open();
  expect(activeEngines()).toEqual([true, false]);
});
