import { expect, test } from 'vitest';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { Slot219Constants } from './Slot219Constants';

testMachine(219);

const { MULTIPLIER_ICONS_IDS, NO_MULTIPLIER_ICON, BONUS_ENGINE_INDEX, CASH_ICONS } = Slot219Constants;
const [, triple] = MULTIPLIER_ICONS_IDS;
const [coin] = CASH_ICONS;

test.each([
  { what: 'a multiplier', icon: triple, reel: 'awake', prices: 'x0.6' },
  {
    what: 'a multiplier that this stage does not play for',
    icon: triple,
    gameStage: 2,
    reel: 'asleep',
    prices: 'x0.2',
  },
  { what: 'no multiplier', icon: NO_MULTIPLIER_ICON, reel: 'asleep', prices: 'x0.2' },
])('the bonus reel brings $what, also after a reload', async ({ icon, gameStage = 1, reel, prices }) => {
  // prettier-ignore
  const viewReels = [[coin, coin, coin, 11, 11], [coin, coin, coin, 11, 11], [11, 11, 11, 11, 11], [11, 11, 11, 11, 11]];
  const held = {
    viewReels,
    stickyIndexes: [0, 1, 2, 5, 6, 7],
    gameStage,
    features: [{ triggerType: 'COUNT', values: [{ count: icon }] }],
  };
  const client = await machineClient(219);
  await client.open();
  const end = client.load([
    { ...held, reSpinCount: 2 },
    { ...held, reSpinCount: 1 },
    { ...held, collapsingWinAmount: 720, winAmount: 720 },
  ]);
  const state = () => client.seen('node bonus_reel_shade').at(-1)?.split(' ').at(-1) ?? 'asleep';
  await client.spin();
  await client.playUntil(() => client.answers() === end - 1, 'the re-spins did not start');
  const look = () => [client.slot().gameEnvironment.reelEngines[BONUS_ENGINE_INDEX]!.getStopedIconIndex(0, 0), state()];
  const before = look();
  expect(before).toEqual([icon, reel]);
  await client.start();
  await client.playUntil(() => client.answers() === end, 'the last re-spin did not come');
  expect(look()).toEqual(before);
  await client.rest();
  const { iconModel } = client.slot().gameEnvironment;
  const duplicate = iconModel.icon(coin + Slot219Constants.DUPLICATE_ICON_INTERVAL, false)!;
  expect((duplicate.findById('price_txt') as { text?: string }).text).toBe(prices);
  expect(client.seen('win').at(-1)).toBe('win 720');
  client.expectInOrder();
});
