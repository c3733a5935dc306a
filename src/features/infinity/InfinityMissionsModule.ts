import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IChallengeIndicatorController } from '../common/quests/missions/ChallengeIndicatorController';
import { InfinityChallengeIndicatorController } from './InfinityChallengeIndicatorController';
import { MissionSkipper } from './skipCards/MissionSkipper';
import { SkipCardService } from './skipCards/SkipCardService';
import { SkipMissionApi } from './skipCards/SkipMissionApi';

export class InfinityMissionsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SkipMissionApi).singleInstance();
    builder.registerType(SkipCardService).singleInstance();
    builder.registerType(MissionSkipper).singleInstance();
    builder.registerType(InfinityChallengeIndicatorController).as(IChallengeIndicatorController).singleInstance();
  }
}
