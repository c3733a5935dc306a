import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ArcadeBackgroundSoundController } from '../ArcadeBackgroundSoundController';
import { ArcadeGameEventStream, ArcadeGameFactory, IArcadeGameFactory } from '../arcadeServices';

/** What the games of the room share, and the games themselves. Their code loads when one is played. */
export class ArcadeGamesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ArcadeBackgroundSoundController).singleInstance();
    builder.registerType(ArcadeGameFactory).as(IArcadeGameFactory).externallyOwned();
    builder.registerType(ArcadeGameEventStream).externallyOwned();
  }
}
