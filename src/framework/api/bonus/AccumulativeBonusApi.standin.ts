import { HOUR, SECOND } from '#core/dates';
import { answers, ErrorCodes, type Player, playerState, refuse } from '#standin/answers';
import { AccumulativeBonusType } from '../../enums/AccumulativeBonusType';
import { NewUserBonusType } from '../../enums/NewUserBonusType';
import { coins } from '../rewards/BundlesApi.standin';
import { AccumulativeBonusApi } from './AccumulativeBonusApi';
import { AccumulativeBonusData } from './accumulativeBonusRecords';
import { createBonus } from './NewBonusServiceApi.standin';
import type { BonusMultiplierName } from './timeBonusRecords';

const prize = 100_000;
const growingTime = 2 * HOUR;

interface Promotion {
  readonly name: keyof typeof BonusMultiplierName;
  readonly value: number;
  readonly endsAt: number;
}
/** The first bonus waits already. */
export const accumulativeBonus = playerState('accumulativeBonus', ({ now }) => ({
  readyAt: now,
  promotion: undefined as Promotion | undefined,
}));
/** Enlarges the bonus for a while, and tells the client. */
export function promoteBonus(player: Player, name: Promotion['name'], value: number, duration: number) {
  player.state(accumulativeBonus).promotion = { name, value, endsAt: player.now + duration };
  player.push(AccumulativeBonusData.KEY, describe(player));
}
const promotionOf = (player: Player) => {
  const { promotion } = player.state(accumulativeBonus);
  return promotion && promotion.endsAt > player.now ? promotion : undefined;
};
const prizeFor = (player: Player) => prize * (promotionOf(player)?.value ?? 1);

function describe(player: Player) {
  const secondsLeft = Math.ceil(Math.max(0, player.state(accumulativeBonus).readyAt - player.now) / SECOND);
  const durationSec = 10;
  const promotion = promotionOf(player);
  const estimatedAmount = prizeFor(player);
  const multipliers = promotion
    ? [{ name: promotion.name, value: promotion.value, millisLeft: promotion.endsAt - player.now }]
    : [];
  return {
    bonusTypeId: AccumulativeBonusType.PalaceTimeBonus,
    reward: { estimatedAmount, skuUnits: [coins(estimatedAmount)], multipliers },
    timer: { secondsLeft, multipliers: [] },
    interval: {
      delta: (estimatedAmount * durationSec * SECOND) / growingTime,
      durationSec,
      nextUpdateSec: durationSec,
    },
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
      createdBonusId: createBonus(player, NewUserBonusType.PalaceTimeBonus, [coins(prizeFor(player))]),
      bonus: describe(player),
    };
  },
});
