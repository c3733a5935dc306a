import { INewBonusServiceController } from '#app/lobby/hosted/lobbyFlows';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { AlwaysPlayBonusProcessor } from './newUserBonus/AlwaysPlayBonusProcessor';
import {
  BonusInAppController,
  BonusServiceLogger,
  NewBonusServiceController,
  NewUserBonusListener,
} from './newUserBonus/NewBonusServiceController';

export class NewUserBonusModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(BonusServiceLogger).singleInstance();
    builder.registerType(NewUserBonusListener).singleInstance();
    builder.registerType(NewBonusServiceController).as(INewBonusServiceController).singleInstance();
    builder.registerType(BonusInAppController).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(AlwaysPlayBonusProcessor).externallyOwned();
  }
}
