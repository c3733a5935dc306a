import { answers, type Player, playerState } from '../../../../standin/answers';
import { DAY, SECOND } from '../../../core/dates';
import { BarAccumulationApi } from './BarAccumulationApi';

/** How far spins have filled the bar of each game, by the text of its `BoardGameType`. */
export const barPositions = playerState('barPositions', (): Record<string, number> => ({}));

export const barOf = (player: Player, type: string) => ({
  gameId: 1,
  assetId: 1,
  finishGameTimeSec: Math.ceil((3 * DAY - (player.now % (3 * DAY))) / SECOND),
  achievement: {
    ruleId: 1,
    laneId: `bar-${type}`,
    condition: { barSize: 100, barPosition: player.state(barPositions)[type] ?? 35, betFroms: [500, 5000, 50_000] },
  },
});

export default answers(BarAccumulationApi, { getProgressAsync: ({ type }, player) => barOf(player, type) });
