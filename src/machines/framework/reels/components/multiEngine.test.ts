import { expect, test } from 'vitest';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { playMachine } from '#test/playMachine';
import { StandardSlotBootstrapper } from '../../../vezav/common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../../../vezav/common/assembly/StandardSlotModule';
import { IMultiEngineSlotParams } from '../../core/config/IMultiEngineSlotParams';
import { StandardSlotParams } from '../../core/config/StandardSlotParams';
import { IReelEngine } from '../engine/IReelEngine';
import { ReelEngineHelper } from '../modes/multiEngine';
import { MultiEngineReelEngineComponent, ReelEngineComponentBase } from './ReelEngineComponentBase';

function paramsOf(reelCount: number) {
  const params = Object.assign(new StandardSlotParams(), { reelCount });
  Object.assign(params.resourceConvention, { iconsHolderName: 'icons0', animIconHolderName: 'anim_icons0' });
  return params;
}

/** Shows the demo's last three reels once more, on a second engine. */
class TwoEnginesModule extends StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    const reelMappings = [0, 2].map((reel) => ({ reel, line: 0 }));
    builder.register(IMultiEngineSlotParams, () => ({ params: [paramsOf(5), paramsOf(3)], reelMappings }));
    builder.registerType(MultiEngineReelEngineComponent).as(ReelEngineComponentBase);
  }
}

test('each engine shows its part of an answer, also one that is switched on afterwards', async () => {
  const viewReels = [
    [3, 4, 5, 6, 7],
    [4, 6, 8, 7, 5],
    [5, 7, 9, 4, 8],
  ];
  const client = await playMachine({ module: TwoEnginesModule, bootstrapper: StandardSlotBootstrapper }, [{}]);
  const { scope, gameEnvironment } = client.slot();
  const second = gameEnvironment.reelEngines[1]!;
  client.expectInOrder();
  second.active = false;
  await client.playSpins([{ viewReels }]);
  second.active = true;
  gameEnvironment.reelEngine.active = false;
  expect({
    main: scope.resolve(IReelEngine).getStopedIconIndex(1, 2),
    second: [0, 1, 2].map((reel) => second.getStopedIconIndex(reel, 1)),
    isOnSecond: scope.resolve(ReelEngineHelper).getEngine(3, 1) === second,
  }).toEqual({ main: 7, second: [8, 7, 5], isOnSecond: true });
  client.expectInOrder();
});
