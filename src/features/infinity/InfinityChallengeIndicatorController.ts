import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import { ChallengesGroup } from '#framework/api/challenges/ChallengesGroup';
import {
  ChallengeIndicatorController,
  type IndicatorPlace,
} from '../common/quests/missions/ChallengeIndicatorController';
import { IInfinityUiControlFactoryResolver } from './board/InfinityUiControlFactoryResolver';
import { MissionSkipper } from './skipCards/MissionSkipper';

/** Its missions can be skipped from their toaster. */
export class InfinityChallengeIndicatorController extends ChallengeIndicatorController {
  readonly challengesGroup = ChallengesGroup.XmasInfinity;
  private readonly skipper = inject(MissionSkipper);
  private readonly resolver = inject(IInfinityUiControlFactoryResolver);

  protected override async createScreenAsync({ holder, token }: IndicatorPlace) {
    const screen = await this.resolver.infinityUiControlFactory.infinityChallengeIndicatorScreenAsync({
      parent: holder,
      token,
    });
    screen.offerSkip();
    screen.skipNowClicked.add(this.skipAsync, this);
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
