import { DAY } from '#core/dates';
import { answers, periodState } from '#standin/answers';
import { DozaZovavApi } from './DozaZovavApi';
import { DozaZovavMilestoneType } from './seasonMapRecords';

const SEASON = 28 * DAY;
const STEP = 2;
const kinds = [DozaZovavMilestoneType.ToasterMilestone, DozaZovavMilestoneType.MapMilestone];
const MILESTONES = 9;

/** Each season's map begins at the level at which the player first sees it. */
const season = periodState('seasonMap', SEASON, ({ level }) => ({ startPosition: level }));

export default answers(DozaZovavApi, {
  getDozaZovavUserStateAsync: (_fields, player) => {
    const { startPosition } = season(player);
    const milestone = (index: number) => ({
      targetPosition: startPosition + STEP * (index + 1),
      bundleId: 401 + Math.min(index, MILESTONES),
      milestoneType: kinds[index % kinds.length],
    });
    const endless = Math.max(MILESTONES, Math.floor((player.level - startPosition) / STEP));
    return {
      remainingMs: SEASON - (player.now % SEASON),
      backgroundId: '1',
      seasonName: 'Pearl Coast',
      laneId: 'season-map',
      mapInfo: {
        startPosition,
        currentPosition: player.level,
        userMilestones: Array.from({ length: MILESTONES }, (_none, index) => milestone(index)),
        endlessMilestone: {
          previousMilestone: endless > MILESTONES ? milestone(endless - 1) : undefined,
          currentMilestone: milestone(endless),
          targetDelta: STEP,
        },
      },
    };
  },
});
