import { answers, ErrorCodes, playerState, refuse } from '../../../../standin/answers';
import { DAY } from '../../../core/dates';
import { coins } from '../rewards/BundlesApi.standin';
import { StampCardApi } from './StampCardApi';

export const stampCard = playerState('stampCard', () => ({ stampsCount: 2 }));

export default answers(StampCardApi, {
  getStampCardInfoAsync: ({ type }, player) => {
    if (type !== 'payment') refuse(ErrorCodes.NOT_FOUND, 'no such card');
    return {
      type,
      status: 'ACTIVE',
      ...player.state(stampCard),
      stampsGoal: 5,
      remainingMillis: 7 * DAY - (player.now % (7 * DAY)),
      rewards: [coins(1_000_000)],
    };
  },
});
