import { ISuperBonusWheelIconController } from '#app/stages/slot/sideControllers';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ICarouselActivationUnit } from '../common/bottomPanel/carouselUnits';
import { ISuperLobbyBonus } from '../common/bottomPanel/lobbyBonus';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { SuperBonusCarouselActivationUnit } from './carousel/SuperBonusCarouselActivationUnit';
import { SuperBonusIndicatorController } from './indicator/SuperBonusIndicatorController';
import { SuperBonusProgressService } from './indicator/SuperBonusProgressService';
import { SuperBonusApi } from './SuperBonusApi';
import { SuperBonusLoader } from './SuperBonusLoader';
import { SuperBonusService } from './SuperBonusService';

export class SuperBonusModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SuperBonusApi).singleInstance();
    builder.registerType(SuperBonusService).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(SuperBonusLoader).as(ISuperLobbyBonus).singleInstance();
    builder.registerType(SuperBonusProgressService).singleInstance();
    builder.registerType(SuperBonusCarouselActivationUnit).as(ICarouselActivationUnit);
    builder.registerType(SuperBonusIndicatorController).as(ISuperBonusWheelIconController).externallyOwned();
  }
}
