import { expect, test } from 'vitest';
import { NewBonusServiceApi } from '#framework/api/bonus/NewBonusServiceApi';
import { createBonus } from '#framework/api/bonus/NewBonusServiceApi.standin';
import { coins } from '#framework/api/rewards/BundlesApi.standin';
import { NewUserBonusType } from '#framework/enums/NewUserBonusType';
import { answers } from '#standin/answers';
import { intoMachine } from '#standin/features';
import { refuse } from '#standin/Refusal';
import { featureClient, featureServer } from '#test/features/featureClient';
import { NewUserBonusModule } from './NewUserBonusModule';

async function start(server = featureServer()) {
  const client = await featureClient('Welcome bonus', { server, modules: [new NewUserBonusModule()] });
  const gains = () => ({ booked: client.player.coins - 1_000_000, shown: client.shownCoins() - 1_000_000 });
  return { ...client, gains };
}

test('a new player collects the welcome bonus; coins to keep spinning wait for a machine, and are paid once', async () => {
  const { walk, wait, gains, player, server } = await start();
  await walk();
  server.faults.add({ kind: 'doubled', path: '/pushes' });
  createBonus(player, NewUserBonusType.Boost, [coins(700)]);
  createBonus(player, NewUserBonusType.Compensation, [coins(9)]);
  await wait(5000);
  expect(gains()).toEqual({ booked: 50_000, shown: 50_000 });
  await walk([...intoMachine, 'RewardsPopup.collectBtn']);
  await wait(5000);
  expect(gains()).toEqual({ booked: 50_700, shown: 50_700 });
});

test('a bonus that the server cannot hand over keeps no other one back', async () => {
  const server = featureServer();
  const paid = { skuUnitResults: [{ skuUnit: coins(700), rewardResult: {} }] };
  const collect = ({ bonusId }: { bonusId?: unknown }) => (bonusId === '1' ? refuse(503) : paid);
  server.add(answers(NewBonusServiceApi, { collectBonusWithSkuDataAsync: collect }));
  const { player, walk, takeErrors } = await start(server);
  createBonus(player, NewUserBonusType.WelcomeBonus, [coins(700)]);
  await walk(['WelcomePopup.okBtn', 'RewardsPopup.collectBtn']);
  takeErrors();
});

test('a welcome bonus whose answer was cut off is told in the next lobby', async () => {
  const server = featureServer();
  server.faults.add({ kind: 'cut', path: 'collect', times: 2 });
  const { walk, wait, gains, takeErrors } = await start(server);
  await walk(['WelcomePopup.okBtn']);
  await wait(1000);
  await walk([...intoMachine, 'TopPanel.leftBtn', 'RewardsPopup.collectBtn']);
  await wait(3000);
  takeErrors();
  expect(gains()).toEqual({ booked: 50_000, shown: 50_000 });
});
