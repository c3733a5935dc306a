import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { SlotSceneProvider } from '#machines/framework/core/game/SlotSceneProvider';
import { ReelCashIconsController } from '../ReelCashIconsController';
import { ReelGame } from '../ReelGame';
import {
  AnimIconRenderObjectController,
  IconEnumeratorController,
  IconRenderObjectController,
  ReelEngineFactory,
} from '../reelPieces';

/** The game's own module adds its `IMinimalSlotParams` and `ISceneLoaderNameConvention`. */
export class ReelGameModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SlotSceneProvider).singleInstance();
    builder.registerType(IconRenderObjectController).singleInstance();
    builder.registerType(AnimIconRenderObjectController).singleInstance();
    builder.registerType(IconEnumeratorController).singleInstance();
    builder.registerType(ReelEngineFactory).singleInstance();
    builder.registerType(ReelGame).singleInstance();
    builder.registerType(ReelCashIconsController).singleInstance();
  }
}
