import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { type GameDescription, slotGame } from '#standin/slots/slotGame';
import { anticipatedIcon, calledIcon, callingIcon } from './FeatureOverlay.scene';

const topLineWilds: Rule = {
  name: 'topLineWilds',
  says: 'It turns wild where it lands on the top line',
  shows: callingIcon,
  land(spin) {
    for (const cell of spin.cellsOf(callingIcon)) {
      if (cell < spin.game.reelCount) spin.changeAfterStop(cell, calledIcon);
    }
  },
};

export const overlayGame = (game: Partial<GameDescription> & Pick<GameDescription, 'id' | 'name'>) =>
  slotGame({
    ...game,
    icons: [3, 4, 5, 6, 7, 8, callingIcon],
    wild: 2,
    wilds: [calledIcon],
    rules: [freeSpins(anticipatedIcon, { reTriggers: false }), topLineWilds],
  });

export const wildSymbols = (picture: string) => ({ [callingIcon]: picture, [calledIcon]: `${picture}: WILD` });

export default overlayGame({
  id: 926,
  name: 'Brass Corner',
  theme: theme('gold', 'saxophone, admission tickets, trumpet, violin, guitar, accordion', wildSymbols('drum')),
});
