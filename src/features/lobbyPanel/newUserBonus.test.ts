import { expect, test } from 'vitest';
import { createBonus } from '#framework/api/bonus/NewBonusServiceApi.standin';
import { coins } from '#framework/api/rewards/BundlesApi.standin';
import { NewUserBonusType } from '#framework/enums/NewUserBonusType';
import { intoMachine } from '#standin/features';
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
