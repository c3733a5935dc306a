import { IContestsController } from '#app/lobby/hosted/lobbyFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ISlotContestsController } from '#machines/framework/screen/stage/slotFeatures';
import { IContestService } from '../common/contests/IContestService';
import { IContestsPanelFactory } from '../common/sidePanel/sidePanelGuests';
import { ContestRewardManager } from './data/ContestRewardManager';
import { ContestsDataProvider } from './data/ContestsDataProvider';
import { ContestService } from './data/ContestService';
import { ContestsManager } from './data/ContestsManager';
import { SlotContests } from './SlotContests';

export class ContestsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ContestService).asSelf().as(IContestService).singleInstance();
    builder.registerType(ContestsDataProvider).singleInstance();
    builder.registerType(ContestsManager).asSelf().as(IContestsController).singleInstance().autoActivate();
    builder.registerType(ContestRewardManager).singleInstance();
    builder.registerType(SlotContests).as(ISlotContestsController).as(IContestsPanelFactory).singleInstance();
  }
}
