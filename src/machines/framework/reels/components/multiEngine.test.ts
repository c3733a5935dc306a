import { expect, test, vi } from 'vitest';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { lineWin } from '#test/machines/tapes';
import { machineClient, playMachine } from '#test/playMachine';
import { StandardSlotBootstrapper } from '../../../vezav/common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../../../vezav/common/assembly/StandardSlotModule';
import { IMultiEngineSlotParams } from '../../core/config/IMultiEngineSlotParams';
import { StandardSlotParams } from '../../core/config/StandardSlotParams';
import { CellEngineLineIcons } from '../../wins/presentation/CellEngineLineIcons';
import { IReelEngine } from '../engine/IReelEngine';
import { ILineIcons } from '../icons/ILineIcons';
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

/** The first engine spans the five reels, each of which has an engine of its own too. */
class ReelEnginesModule extends StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    const reels = [0, 1, 2, 3, 4];
    const reelMappings = [0, ...reels].map((reel) => ({ reel, line: 0 }));
    builder.register(IMultiEngineSlotParams, () => ({
      params: [paramsOf(5), ...reels.map(() => paramsOf(1))],
      reelMappings,
    }));
    builder.registerType(MultiEngineReelEngineComponent).as(ReelEngineComponentBase);
    builder.registerType(CellEngineLineIcons, 0).as(ILineIcons);
  }
}

test('with an engine for each part, a line is drawn once and its icons play on their engines', async () => {
  const client = await machineClient({ module: ReelEnginesModule, bootstrapper: StandardSlotBootstrapper });
  await client.open();
  const { reelEngines } = client.slot().gameEnvironment;
  const starts = reelEngines.map((engine) => vi.spyOn(engine, 'startAnimation'));
  await client.playSpins((game) => [lineWin(game, 70)]);
  await client.playUntil(() => starts.some(({ mock }) => mock.calls.length > 0), 'no icon played');
  const counts = starts.map(({ mock }) => Math.min(1, mock.calls.length));
  expect([counts[0], counts.slice(1, 4), client.seen('lines').length]).toEqual([0, [1, 1, 1], 1]);
});
