import { DAY, SECOND } from '#core/dates';
import { answers, type Player, playerState } from '#standin/answers';
import { BoardGameProgressStatus } from '../../enums/BoardGameProgressStatus';
import { BarAccumulationApi } from './BarAccumulationApi';

const BAR_SIZE = 100;

/** How far spins have filled the bar of each game, by the text of its `BoardGameType`. */
export const barPositions = playerState('barPositions', (): Record<string, number> => ({}));

export function barOf(player: Player, type: string) {
  const barPosition = Math.min(player.state(barPositions)[type] ?? 35, BAR_SIZE);
  return {
    gameId: 1,
    assetId: 1,
    finishGameTimeSec: Math.ceil((3 * DAY - (player.now % (3 * DAY))) / SECOND),
    status: barPosition === BAR_SIZE ? BoardGameProgressStatus.Completed : BoardGameProgressStatus.Unknown,
    achievement: {
      ruleId: 1,
      laneId: `bar-${type}`,
      condition: { barSize: BAR_SIZE, barPosition, betFroms: [500, 5000, 50_000] },
    },
  };
}

export default answers(BarAccumulationApi, { getProgressAsync: ({ type }, player) => barOf(player, type) });
