import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import {
  IMinimalSlotParams,
  ISceneLoaderNameConvention,
  MinimalSlotParams,
} from '../../common/reelGame/reelGameParams';
import { IconEnumeratorController, ReelEngineFactory } from '../../common/reelGame/reelPieces';
import { ReelGameModule } from '../../common/reelGame/scoped/ReelGameModule';
import { miniReelCount, miniSlotIcons, miniSlotMainPage } from '../MiniSlot.scene';

class MiniSlotParams extends MinimalSlotParams {
  override readonly reelCount = miniReelCount;
  override readonly lineCount = 1;
}
class MiniSlotIconEnumeratorController extends IconEnumeratorController {}
class MiniSlotReelEngineFactory extends ReelEngineFactory {}

/** What the reels of the page are made from. */
export class MiniSlotReelsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new ReelGameModule());
    builder.registerType(MiniSlotIconEnumeratorController).as(IconEnumeratorController).singleInstance();
    builder.registerType(MiniSlotReelEngineFactory).as(ReelEngineFactory).singleInstance();
    builder.registerType(MiniSlotParams).as(IMinimalSlotParams).singleInstance();
    builder
      .registerInstance({ mainSceneName: miniSlotMainPage.path, iconsSceneName: miniSlotIcons.path })
      .as(ISceneLoaderNameConvention);
  }
}
