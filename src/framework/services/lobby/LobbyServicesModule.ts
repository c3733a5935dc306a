import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { LobbyServiceApi } from '../../api/lobby/LobbyServiceApi';
import { UserInfoApi } from '../../api/lobby/UserInfoApi';
import { IBalanceController } from '../session/IBalanceController';
import { BalanceController } from './BalanceController';
import { ILobbyService } from './ILobbyService';
import { LobbyServiceWithCache } from './LobbyServiceWithCache';
import { VezavManager } from './VezavManager';

/** Machines, user info and balance. It stands on the session, the API module and the device information. */
export class LobbyServicesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LobbyServiceApi).singleInstance();
    builder.registerType(UserInfoApi).singleInstance();
    builder.registerType(LobbyServiceWithCache).as(ILobbyService).singleInstance();
    builder.registerType(BalanceController).as(IBalanceController).singleInstance();
    builder.registerType(VezavManager).asSelf().singleInstance().autoActivate();
  }
}
