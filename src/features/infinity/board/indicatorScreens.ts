import { ui } from '#app/ui/controls/ui';
import { CustomChallengeIndicatorScreen } from '../../common/quests/missions/ChallengeIndicatorScreenBase';
import { mysticalSpiritsIndicator, setInStoneIndicator } from './Indicators.scene';

/** The mission panel of the board with dice. */
export class SetInStoneIndicatorScreen extends ui(CustomChallengeIndicatorScreen, setInStoneIndicator) {}
/** The mission panel of the board with a wheel. */
export class MysticalSpiritsIndicatorScreen extends ui(CustomChallengeIndicatorScreen, mysticalSpiritsIndicator) {}
