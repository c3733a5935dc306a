import { answers } from '#standin/answers';
import { coins, grantReward } from '../rewards/BundlesApi.standin';
import { ExtraWinApi } from './ExtraWinApi';

/** A spin wins nothing extra, unless the next outcome "extraWin" names an amount. */
export default answers(ExtraWinApi, {
  getExtraWinAsync: ({ requestGUID, machineId }, player) =>
    player.once(`extra win ${requestGUID}`, () => {
      const winAmount = player.takeNextOutcome<number>('extraWin') ?? 0;
      return {
        machineId: Number(machineId),
        winAmount,
        rewards: winAmount ? [grantReward(player, coins(winAmount))] : [],
      };
    }),
});
