import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ArcadeGamesModule } from '../../arcade/scoped/ArcadeGamesModule';
import { GameRoomTopPanelController, IGameRoomTopPanelController } from '../GameRoomTopPanelController';

/** What lives as long as the player is in the room. */
export class GameRoomScopeModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new ArcadeGamesModule());
    builder.registerType(GameRoomTopPanelController).asSelf().as(IGameRoomTopPanelController).singleInstance();
  }
}
