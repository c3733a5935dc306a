import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ArcadeBackgroundSoundController } from '../ArcadeBackgroundSoundController';
import { ArcadeGameEventStream, ArcadeGameFactory, IArcadeGame, IArcadeGameFactory } from '../arcadeServices';
import { FiveOakArcadeGame, FiveOakAssetsChecker, FiveOakFeaturesChecker } from '../fiveOak/FiveOakArcadeGame';
import {
  GoldenGatesArcadeGame,
  GoldenGatesAssetsChecker,
  GoldenGatesFeaturesChecker,
} from '../goldenGates/GoldenGatesArcadeGame';
import {
  PickYourSpotsArcadeGame,
  PickYourSpotsAssetsChecker,
  PickYourSpotsFeaturesChecker,
} from '../pickYourSpots/PickYourSpotsArcadeGame';

/** What the games of the room share, and the games themselves. Their code loads when one is played. */
export class ArcadeGamesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ArcadeBackgroundSoundController).singleInstance();
    builder.registerType(ArcadeGameFactory).as(IArcadeGameFactory).externallyOwned();
    builder.registerType(ArcadeGameEventStream).externallyOwned();
    builder.registerType(GoldenGatesAssetsChecker).singleInstance();
    builder.registerType(GoldenGatesFeaturesChecker).singleInstance();
    builder.registerType(FiveOakAssetsChecker).singleInstance();
    builder.registerType(FiveOakFeaturesChecker).singleInstance();
    builder.registerType(FiveOakArcadeGame).as(IArcadeGame).externallyOwned();
    builder.registerType(GoldenGatesArcadeGame).as(IArcadeGame).externallyOwned();
    builder.registerType(PickYourSpotsAssetsChecker).singleInstance();
    builder.registerType(PickYourSpotsFeaturesChecker).singleInstance();
    builder.registerType(PickYourSpotsArcadeGame).as(IArcadeGame).externallyOwned();
  }
}
