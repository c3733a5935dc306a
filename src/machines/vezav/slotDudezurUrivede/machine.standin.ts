import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { theme } from '#standin/art/themes';
import { game281 } from '#standin/slots/externalBonus/pickGames';
import { wheelGame326 } from '#standin/slots/externalBonus/wheelGames';
import { boardGame } from '../slot326/machine.standin';

export default boardGame(
  {
    id: 933,
    name: 'Shark Decks',
    follows: 326,
    theme: theme('teal', 'shark, anchor, whale, lobster, squid, ring buoy', { 11: 'droplet' }),
  },
  { wheel: { ...wheelGame326, type: ExternalBonusGameType.DudezurUrivedeWheelBonus }, pick: game281 },
);
