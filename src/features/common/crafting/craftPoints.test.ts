import { expect, test } from 'vitest';
import { IGame } from '#app/bootstrap/IGame';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { IComponentManager } from '#app/ui/screen/IComponentManager';
import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { grantUnit } from '#framework/api/rewards/BundlesApi.standin';
import { SkuId } from '#framework/enums/SkuId';
import { client, testClients } from '#test/clientRows';
import { headlessClient } from '#test/headlessClient';
import { FeatureKitModule } from '../FeatureKitModule';
import { MilestoneController } from '../progress/bar/MilestoneController';
import { RewardsCommonModule } from '../rewards/RewardsCommonModule';
import { CraftPointsRewardEvent, CraftPointsType } from './craftPoints';
import { CraftPointsApi } from './CraftPointsApi';
import { earnCraftPoints } from './CraftPointsApi.standin';
import { CraftPointsBarController } from './CraftPointsBarController';
import { CraftPointsBarUiControl } from './CraftPointsBarUiControl';
import { CraftPointsModule } from './CraftPointsModule';

testClients(
  [
    client(CraftPointsApi, {
      getCraftPointsUserStateAsync: [[CraftPointsType.Palace], { pointType: CraftPointsType.Palace, round: 1 }],
    }),
  ],
  new CraftPointsModule(),
);

/** Takes each message at once, as a screen does on which nothing else is shown. */
class Bar extends CraftPointsBarController<MilestoneController, CraftPointsBarUiControl> {
  override readonly dynamicSceneParameters = ['progressBar'];
  readonly told: object[] = [];
  readonly handle = handles(
    this,
    on(CraftPointsRewardEvent, async (message) => {
      if (message.pointType !== this.pointType) return;
      await this.increaseProgressionAsync(message);
      this.told.push({ from: message.from, round: this.round, points: this.points, rewards: message.rewards.length });
    }),
  );

  constructor() {
    super(CraftPointsType.Crafting, MilestoneController, CraftPointsBarUiControl);
  }

  retryAsync() {
    return this.initializeInternalAsync();
  }
}

test('craft points fill their own bar, pay each milestone once and go on in the next round', async () => {
  const { scope, play, wait, player } = await headlessClient(
    new FeatureKitModule(),
    new RewardsCommonModule(),
    new CraftPointsModule(),
  );
  const canvas = new ContainerNode(scope.resolve(IGame));
  scope.resolve(IComponentManager).add(canvas);
  const building = scope.resolve(IControllerFactory).createEx(Bar).withCanvas(canvas).buildAsync();
  await play(building);
  const bar = await building;
  using _ = scope.resolve(IEventAggregator).addListener(bar);
  const before = player.coins;

  earnCraftPoints(player, CraftPointsType.Palace, 30);
  grantUnit(player, { skuId: SkuId.CraftPoints, skuData: { amount: 70 } });
  await wait(3000);
  earnCraftPoints(player, CraftPointsType.Crafting, 120);
  await wait(6000);
  expect({ told: bar.told, coins: player.coins - before }).toEqual({
    told: [
      { from: 0, round: 1, points: 70, rewards: 1 },
      { from: 70, round: 2, points: 0, rewards: 2 },
      { from: 0, round: 2, points: 10, rewards: 0 },
    ],
    coins: 800_000,
  });

  // What took the place of the bar, such as a notice of an error, gives way to a new one.
  canvas.setSingleChild(new ContainerNode(canvas.game));
  await play(bar.retryAsync());
  expect(canvas.children).toHaveLength(1);
  bar.dispose();
});
