import { theme } from '#standin/art/themes';
import { arenaTables } from '#standin/slots/miniGames/levelGames';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { miniGames } from '#standin/slots/rules/miniGames';
import { slotGame } from '#standin/slots/slotGame';

const arena = miniGames([arenaTables], { icon: 10, every: 25 });

/** Tells a machine that is opened again at which table of the arena the player sits. */
const chosenTable: Rule = {
  name: 'chosenTable',
  start({ seat: { last, states } }, answer) {
    const [table] = (states[arena.name] as { choices: number[] } | undefined)?.choices ?? [];
    if (last?.bonus && table !== undefined) answer.lastSpinResult = { ...last, bonusChoosenRoom: table + 1 };
  },
};

export default slotGame({
  id: 907,
  name: 'Arena Champions',
  theme: theme('red', 'boxing glove, trophy, crown, shield, crossed swords, bow and arrow', { 10: 'stadium: BONUS' }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1), arena, chosenTable],
});
