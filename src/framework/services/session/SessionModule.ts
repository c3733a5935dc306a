import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FeaturesApi } from './FeaturesApi';
import { FeaturesChecker } from './FeaturesChecker';
import { GameSession } from './GameSession';
import { IFeaturesChecker } from './IFeaturesChecker';
import { IGameSession } from './IGameSession';
import { SessionManager } from './SessionManager';

export class SessionModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(GameSession).as(GameSession).as(IGameSession).singleInstance();
    builder.registerType(SessionManager).singleInstance();
    builder.registerType(FeaturesApi).singleInstance();
    builder.registerType(FeaturesChecker).as(IFeaturesChecker).singleInstance();
  }
}
