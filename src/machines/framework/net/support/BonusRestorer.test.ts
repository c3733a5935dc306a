import { expect, test } from 'vitest';
import { createBonus } from '#framework/api/bonus/NewBonusServiceApi.standin';
import { coins } from '#framework/api/rewards/BundlesApi.standin';
import { NewUserBonusType } from '#framework/enums/NewUserBonusType';
import { SkuId } from '#framework/enums/SkuId';
import { DEMO_MACHINE, machineClient } from '#test/playMachine';

test('opening a machine collects the personal jackpots that wait once, and no other bonus', async () => {
  const client = await machineClient(DEMO_MACHINE);
  const { player } = client;
  const before = player.coins;
  const jackpot = { skuId: SkuId.PersonalJackpotBonus, skuData: { betAmount: 50 } };
  for (const amount of [100, 20]) createBonus(player, NewUserBonusType.VurevidRaceBonus, [jackpot, coins(amount)]);
  createBonus(player, NewUserBonusType.Compensation, [coins(7)]);
  for (let time = 0; time < 2; time++) await client.open();
  expect(player.coins - before).toBe(120);
  client.expectInOrder();
});
