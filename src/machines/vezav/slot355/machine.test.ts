import { expect, test } from 'vitest';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { MachineFeatureStatus } from '#framework/api/slots/PowerPlayApi';
import { powerPlayPackages } from '#framework/api/slots/PowerPlayApi.standin';
import { testMachine } from '#test/machines/testMachine';
import { machineClient } from '#test/playMachine';
import { IPowerPlayModelProvider } from '../../framework/net/maas/IPowerPlayModelProvider';

// Its service has no route for re-spins.
testMachine(355, { without: ['re-spins', 're-spins on the last free spin', 'free spins with re-spins'] });

test('wilds stick until free spins end, and are there again after a reload', async () => {
  const client = await machineClient(355);
  const stuck = () =>
    client.slot().gameEnvironment.slotScene.findByIdAs(ContainerNode, 'sticky_holder')!.children.length;
  await client.open();
  client.player.setNextOutcome('slotRule', 'progress1');
  await client.spin();
  const end = client.answers() + 3;
  await client.playUntil(() => client.answers() === end, 'the free spins did not start');
  expect(stuck()).toBeGreaterThanOrEqual(3);

  await client.start();
  await client.playUntil(() => stuck() >= 3, 'the wilds did not come back');
  await client.rest();
  await client.wait(1000);
  expect(stuck()).toBe(0);
  client.expectInOrder();
});

test('it tells the slot stage of a package of spins', async () => {
  const client = await machineClient(355);
  const model = () => client.slot().scope.resolve(IPowerPlayModelProvider).powerPlayModel;
  await client.open();
  expect(model()).toBeUndefined();

  const status = MachineFeatureStatus.Activated;
  client.player.state(powerPlayPackages).push({ machineId: 355, bet: 500, status, liquid: 40, spinsLeft: 3 });
  await client.open();
  expect(model()).toMatchObject({ bets: [{ value: 500 }], currentLiquidPercent: 40 });
});
