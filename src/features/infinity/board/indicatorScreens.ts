import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ChallengeMission } from '#framework/api/challenges/Challenge';
import { CustomChallengeIndicatorScreen } from '../../common/quests/missions/ChallengeIndicatorScreenBase';
import { mysticalSpiritsIndicator, setInStoneIndicator } from './Indicators.scene';

/** The mission panel of the board with dice. */
export class SetInStoneIndicatorScreen extends ui(CustomChallengeIndicatorScreen, setInStoneIndicator) {}
/** The mission panel of the board with a wheel. */
export class MysticalSpiritsIndicatorScreen extends ui(CustomChallengeIndicatorScreen, mysticalSpiritsIndicator) {
  /** A mission without a target is no news. */
  override async showMissionCompletedToasterAsync(mission: ChallengeMission, token: CancellationToken) {
    if (mission.value > 0) await super.showMissionCompletedToasterAsync(mission, token);
  }
}
