import { answers, ErrorCodes, playerState, refuse } from '#standin/answers';
import { grantReward, type Unit } from '../rewards/BundlesApi.standin';
import { SpecialQuestApi } from './SpecialQuestApi';

/** The rewards of the special quest, from its completion until they are collected. */
export const specialQuestRewards = playerState('specialQuestRewards', (): Unit[] => []);

export default answers(SpecialQuestApi, {
  claimAsync: (_fields, player) => {
    const units = player.state(specialQuestRewards).splice(0);
    if (units.length === 0) refuse(ErrorCodes.CONFLICT, 'the quest is not completed');
    return { rewards: units.map((unit) => grantReward(player, unit)) };
  },
});
