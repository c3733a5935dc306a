import { IUserCenterManager } from '#app/lobby/hosted/lobbyFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ICarouselActivationUnit } from '../common/bottomPanel/carouselUnits';
import { LobbyBonusCarouselActivationUnit } from './lobbyBonus/LobbyBonusCarouselActivationUnit';
import { BonusProcessor, LobbyBonusManager } from './lobbyBonus/LobbyBonusManager';
import { UserCenterManager } from './UserCenterManager';

export class BottomPanelModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(UserCenterManager).as(IUserCenterManager).externallyOwned();
    builder.registerType(LobbyBonusManager).singleInstance();
    builder.registerType(BonusProcessor);
    builder.registerType(LobbyBonusCarouselActivationUnit).as(ICarouselActivationUnit);
  }
}
