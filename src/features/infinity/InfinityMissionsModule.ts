import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IChallengeIndicatorController } from '../common/quests/missions/ChallengeIndicatorController';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { InfinityUiControlFactoryResolver } from './board/InfinityUiControlFactoryResolver';
import { ProgressReducerController } from './board/ProgressReducerController';
import { BoardGameApi, ProgressReducerApi } from './data/BoardGameApi';
import { BoardGameDataProvider } from './data/BoardGameDataProvider';
import { InfinityChallengeController } from './data/InfinityChallengeController';
import { InfinityAssetsChecker, InfinityGate, InfinityWidgetFactory } from './data/infinityServices';
import { ProgressReducerService } from './data/ProgressReducerService';
import { InfinityChallengeIndicatorController } from './InfinityChallengeIndicatorController';
import { InfinityChallengeLauncher } from './InfinityChallengeLauncher';
import { InfinityChallengeTutorialVideoUrlProvider } from './InfinityChallengeTutorialVideoUrlProvider';
import { MissionSkipper } from './skipCards/MissionSkipper';
import { SkipCardService } from './skipCards/SkipCardService';
import { SkipMissionApi } from './skipCards/SkipMissionApi';
import { ChallengeContentProvider } from './widget/ChallengeContentProvider';

export class InfinityMissionsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(InfinityChallengeTutorialVideoUrlProvider);
    builder.registerType(SkipMissionApi).singleInstance();
    builder.registerType(SkipCardService).singleInstance();
    builder.registerType(MissionSkipper).singleInstance();
    builder.registerType(InfinityChallengeIndicatorController).as(IChallengeIndicatorController).singleInstance();

    builder.registerType(BoardGameApi).singleInstance();
    builder.registerType(ProgressReducerApi).singleInstance();
    builder.registerType(ProgressReducerService).singleInstance();
    builder.registerType(ProgressReducerController).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(BoardGameDataProvider).singleInstance();
    builder.registerType(InfinityAssetsChecker).singleInstance();
    builder.registerType(InfinityGate).singleInstance();
    builder.registerType(InfinityChallengeController).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(InfinityUiControlFactoryResolver).singleInstance();
    builder.registerType(InfinityChallengeLauncher).singleInstance().autoActivate();
    builder.registerType(ChallengeContentProvider);
    builder.registerType(InfinityWidgetFactory).as(IWidgetFactory);
  }
}
