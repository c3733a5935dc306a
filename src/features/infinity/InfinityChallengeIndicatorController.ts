import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import { ChallengesGroup } from '#framework/api/challenges/ChallengesGroup';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import {
  ChallengeIndicatorController,
  type IndicatorPlace,
} from '../common/quests/missions/ChallengeIndicatorController';
import { IInfinityUiControlFactoryResolver } from './board/InfinityUiControlFactoryResolver';
import { OpenInfinityChallengeFeatureClickedEvent } from './data/infinityMessages';
import { MissionSkipper } from './skipCards/MissionSkipper';

/** Tells of the missions that block the way on the board. Their toasters skip one, or lead to the board. */
export class InfinityChallengeIndicatorController extends ChallengeIndicatorController {
  readonly challengesGroup = ChallengesGroup.XmasInfinity;
  private readonly skipper = inject(MissionSkipper);
  private readonly resolver = inject(IInfinityUiControlFactoryResolver);
  private readonly events = inject(IEventAggregator);
  private readonly features = inject(IFeaturesChecker);

  override get autoopenTrigger() {
    return this.features.isEnabled(FeatureType.BoardGameAutoopenIndicator);
  }

  protected override async createScreenAsync({ holder, token }: IndicatorPlace) {
    const screen = await this.resolver.infinityUiControlFactory.infinityChallengeIndicatorScreenAsync({
      parent: holder,
      token,
    });
    screen.offerBoard();
    if (this.features.isEnabled(FeatureType.AdditionalCollectiblesRewardIndicator)) {
      screen.setAdditionalCollectiblesIcon();
    }
    screen.skipNowClicked.add(this.skipAsync, this);
    screen.viewAvailableChallengeAction.add(
      () => this.events.sendMessage(new OpenInfinityChallengeFeatureClickedEvent()),
      this,
    );
    return screen;
  }

  private skipAsync() {
    const mission = this.challengeInfo?.currentMission;
    return guardAsync(
      this.skipper,
      'Could not skip the mission',
      async () => mission && this.skipper.trySkipMissionAsync(mission),
    );
  }
}
