import { TypeExtensions } from '#engine/text/TypeExtensions';
import { QuestGoalType, type QuestModel } from './questModels';

const goalTexts = {
  [QuestGoalType.Unknown]: '',
  [QuestGoalType.Spin]: 'Spin {0} times',
  [QuestGoalType.Bet]: 'Bet {0} coins',
  [QuestGoalType.WinCoins]: 'Win {0} coins',
  [QuestGoalType.WinTimes]: 'Win {0} times',
};

export const Challenges2Formatter = {
  describe({ goalType, target, spins }: QuestModel) {
    const goal = goalTexts[goalType].replace('{0}', TypeExtensions.toCommaSeparatedString(target.required));
    return spins ? `${goal} in ${spins} spins` : goal;
  },
  formatRemainingSpins: (count: number) => (count === 1 ? '1 spin left' : `${count} spins left`),
};
