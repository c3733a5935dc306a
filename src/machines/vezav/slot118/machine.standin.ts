import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { jackpots } from '#standin/slots/rules/jackpots';
import { miniSlots } from '#standin/slots/rules/miniSlots';
import { slotGame } from '#standin/slots/slotGame';

const mini = { reelCount: 3, icons: [11, 12, 13, 14, 15] };
const pots = jackpots({ icon: 16 });

export default slotGame({
  id: 118,
  name: 'Mini Slots',
  theme: theme('pink', 'slot machine, cherries, bell, gem stone, grapes, lemon', {
    10: 'joystick: PLAY',
    11: 'tangerine',
    12: 'strawberry',
    13: 'watermelon',
    14: 'four leaf clover',
    15: 'crown: JACKPOT',
    16: 'trophy: JACKPOT',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  engines: [{}, mini, mini, mini, mini],
  rules: [freeSpins(1), miniSlots(10, pots), pots],
});
