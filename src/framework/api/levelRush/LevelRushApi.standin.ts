import { HOUR, SECOND } from '#core/dates';
import { answers, type Player, playerState } from '#standin/answers';
import { experienceFor } from '#standin/Player';
import { coins } from '../rewards/BundlesApi.standin';
import { LevelRushApi } from './LevelRushApi';

const LEVELS = 3;
const DURATION = 4 * HOUR;
/** No switch tells whether there is a rush, so it is known by the name of its feature. */
export const rushName = 'Level rush';

/** It begins when the player first asks for it. */
export const levelRush = playerState('levelRush', ({ level, now }) => ({ startLevel: level, endsAt: now + DURATION }));

/** Begins anew, one spin before a level that pays. */
export function beginRush(player: Player) {
  Object.assign(player.state(levelRush), { startLevel: player.level, endsAt: player.now + DURATION });
  player.account.experience = experienceFor(player.level + 1) - 1;
}
/** What the rush pays for that level now. */
export function rushRewardOf(player: Player, level: number) {
  const { startLevel, endsAt } = player.state(levelRush);
  const step = level - startLevel;
  return player.now < endsAt && step > 0 && step <= LEVELS ? [coins(50_000 * step)] : [];
}

export default answers(LevelRushApi, {
  getLevelRushChallengeInfo: (_fields, player) => {
    if (!player.plays(rushName)) return undefined;
    const { startLevel, endsAt } = player.state(levelRush);
    if (endsAt <= player.now || player.level >= startLevel + LEVELS) return undefined;
    const levels = Array.from({ length: LEVELS }, (_none, index) => startLevel + index + 1);
    return {
      id: `rush-${startLevel}-${endsAt}`,
      startLevel,
      finishLevel: startLevel + LEVELS,
      timeLeftSec: Math.ceil((endsAt - player.now) / SECOND),
      levelRewards: new Map(levels.map((level) => [level, rushRewardOf(player, level)])),
    };
  },
});
