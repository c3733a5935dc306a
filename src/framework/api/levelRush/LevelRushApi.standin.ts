import { HOUR, SECOND } from '#core/dates';
import { answers, playerState } from '#standin/answers';
import { coins } from '../rewards/BundlesApi.standin';
import { LevelRushApi } from './LevelRushApi';

const LEVELS = 3;

/** It begins when the player first asks for it. */
const levelRush = playerState('levelRush', ({ level, now }) => ({ startLevel: level, endsAt: now + 4 * HOUR }));

export default answers(LevelRushApi, {
  getLevelRushChallengeInfo: (_fields, player) => {
    const { startLevel, endsAt } = player.state(levelRush);
    if (endsAt <= player.now || player.level >= startLevel + LEVELS) return undefined;
    const steps = Array.from({ length: LEVELS }, (_none, index) => index + 1);
    return {
      id: `rush-${startLevel}`,
      startLevel,
      finishLevel: startLevel + LEVELS,
      timeLeftSec: Math.ceil((endsAt - player.now) / SECOND),
      levelRewards: new Map(steps.map((step) => [startLevel + step, [coins(50_000 * step)]])),
    };
  },
});
