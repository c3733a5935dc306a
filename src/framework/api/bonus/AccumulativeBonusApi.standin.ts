import { HOUR, SECOND } from '#core/dates';
import { answers, ErrorCodes, type Player, playerState, refuse } from '#standin/answers';
import { AccumulativeBonusType } from '../../enums/AccumulativeBonusType';
import { NewUserBonusType } from '../../enums/NewUserBonusType';
import { coins } from '../rewards/BundlesApi.standin';
import { AccumulativeBonusApi } from './AccumulativeBonusApi';
import { createBonus } from './NewBonusServiceApi.standin';

const prize = 100_000;
const growingTime = 2 * HOUR;

/** The first bonus waits already. */
export const accumulativeBonus = playerState('accumulativeBonus', ({ now }) => ({ readyAt: now }));

function describe(player: Player) {
  const secondsLeft = Math.ceil(Math.max(0, player.state(accumulativeBonus).readyAt - player.now) / SECOND);
  const durationSec = 10;
  return {
    bonusTypeId: AccumulativeBonusType.PalaceTimeBonus,
    reward: { estimatedAmount: prize, skuUnits: [coins(prize)], multipliers: [] },
    timer: { secondsLeft, multipliers: [] },
    interval: { delta: (prize * durationSec * SECOND) / growingTime, durationSec, nextUpdateSec: durationSec },
  };
}

export default answers(AccumulativeBonusApi, {
  getStateAsync: (_fields, player) => describe(player),
  /** The coins wait in the bonus service. */
  claimBonusAsync: (_fields, player) => {
    const bonus = player.state(accumulativeBonus);
    if (bonus.readyAt > player.now) refuse(ErrorCodes.BAD_REQUEST, 'the bonus still grows');
    bonus.readyAt = player.now + growingTime;
    return {
      createdBonusId: createBonus(player, NewUserBonusType.PalaceTimeBonus, [coins(prize)]),
      bonus: describe(player),
    };
  },
});
