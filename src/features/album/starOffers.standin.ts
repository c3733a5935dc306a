import { DAY } from '#core/dates';
import { StarStoreApi } from '#framework/api/album/StarStoreApi';
import { createBonus } from '#framework/api/bonus/NewBonusServiceApi.standin';
import { unitsOfBundle } from '#framework/api/rewards/BundlesApi.standin';
import { NewUserBonusType } from '#framework/enums/NewUserBonusType';
import { answers, ErrorCodes, refuse } from '#standin/answers';
import { albumState } from './album.standin';

const rewardOptions = [
  { bundleId: 301, starsGoal: 25, coolDownTime: DAY },
  { bundleId: 307, starsGoal: 80, coolDownTime: DAY },
  { bundleId: 319, starsGoal: 180, coolDownTime: DAY },
];

export default answers(StarStoreApi, {
  getCurrentStateAsync: (_fields, player) => ({ starsAmount: player.state(albumState).stars, rewardOptions }),
  purchaseAsync: ({ index }, player) => {
    const state = player.state(albumState);
    const option = rewardOptions[Number(index)] ?? refuse(ErrorCodes.NOT_FOUND, 'no such offer');
    if (state.stars < option.starsGoal) refuse(ErrorCodes.CONFLICT, 'not enough stars');
    state.stars -= option.starsGoal;
    const bonusId = createBonus(player, NewUserBonusType.SpecialBonus, unitsOfBundle(player, option.bundleId));
    return { starsAmount: state.stars, bonusId, newRewardOption: option };
  },
});
