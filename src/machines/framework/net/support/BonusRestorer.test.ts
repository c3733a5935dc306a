import { expect, test } from 'vitest';
import { createBonus } from '#framework/api/bonus/NewBonusServiceApi.standin';
import { coins } from '#framework/api/rewards/BundlesApi.standin';
import { NewUserBonusType } from '#framework/enums/NewUserBonusType';
import { SkuId } from '#framework/enums/SkuId';
import { startedClient } from '#test/headlessClient';
import { BonusRestorer } from './BonusRestorer';

test('the personal jackpots that wait are collected once, and no other bonus', async () => {
  const { scope, player, play } = await startedClient();
  const before = player.coins;
  const jackpot = { skuId: SkuId.PersonalJackpotBonus, skuData: { betAmount: 50 } };
  for (const amount of [100, 20]) createBonus(player, NewUserBonusType.VurevidRaceBonus, [jackpot, coins(amount)]);
  createBonus(player, NewUserBonusType.Compensation, [coins(7)]);
  for (let time = 0; time < 2; time++) await play(scope.create(BonusRestorer).restoreBonusesAsync());
  expect(player.coins - before).toBe(120);
});
