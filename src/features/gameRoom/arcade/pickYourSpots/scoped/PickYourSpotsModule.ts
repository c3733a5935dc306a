import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IMinimalSlotParams, ISceneLoaderNameConvention } from '../../../../common/reelGame/reelGameParams';
import { ReelGameModule } from '../../../../common/reelGame/scoped/ReelGameModule';
import {
  PickYourSpotsMinimalSlotParams,
  PickYourSpotsSceneLoaderNameConvention,
  PickYourSpotsSlotConfig,
} from '../pickYourSpotsConfig';
import { PickYourSpotsSoundsController } from '../pickYourSpotsSounds';

/** What the reels of the game are made from. */
export class PickYourSpotsSlotModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new ReelGameModule());
    builder.registerType(PickYourSpotsMinimalSlotParams).as(IMinimalSlotParams).instancePerLifetimeScope();
    builder
      .registerType(PickYourSpotsSceneLoaderNameConvention)
      .as(ISceneLoaderNameConvention)
      .instancePerLifetimeScope();
    builder.registerType(PickYourSpotsSlotConfig).instancePerLifetimeScope();
  }
}

export class PickYourSpotsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new PickYourSpotsSlotModule());
    builder.registerType(PickYourSpotsSoundsController).singleInstance();
  }
}
