import { theme } from '#standin/art/themes';
import { gamesOfMaas277 } from '#standin/slots/externalBonus/wheelGames';
import type { Rule } from '#standin/slots/Rule';
import { boxPrices, FreeSpinsGift, magicGame, Slot277BonusTypes } from '../slot277/machine.standin';

const boxes = boxPrices(0.2, 0.3, 0.6, 1.5);

const routeOfGift: Readonly<Record<number, string>> = {
  [FreeSpinsGift.Boxes]: 'freeSpinPrize',
  [FreeSpinsGift.Wilds]: 'freeSpinWilds',
  [FreeSpinsGift.Wins]: 'freeSpinWins',
};

/** Free spins have a route for each gift, and the answer that opens the machine tells what the boxes hold. */
const service: Rule = {
  name: 'service',
  start({ game }, answer) {
    answer.scatIcons = Object.entries(boxes).map(([id, price]) => ({
      iconId: Number(id),
      value: price * game.lineCount,
    }));
  },
  nextRoute({ freeSpins, bonus, bonusRoom = 0, features }) {
    // The client names the route behind a room before it has played the room.
    if (!freeSpins && (!bonus || bonusRoom === Slot277BonusTypes.JackpotBonusRoom)) return undefined;
    const told = features.find(({ triggerType }) => triggerType === 'FREE_SPINS_INFO');
    const [gift] = (told?.values ?? []) as { value: number }[];
    return routeOfGift[gift?.value ?? 0] ?? 'freeSpinSpins';
  },
};

export default magicGame(
  {
    id: 930,
    name: 'Fairy Court',
    theme: theme('pink', 'fairy, magic wand, butterfly, rose, mushroom, ring'),
    follows: 277,
  },
  gamesOfMaas277,
  boxes,
  [service],
);
