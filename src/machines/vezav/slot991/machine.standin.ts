import { theme } from '#standin/art/themes';
import { game261 } from '#standin/slots/externalBonus/game261';
import { game281, game311, pickGame310, pickGame326 } from '#standin/slots/externalBonus/pickGames';
import {
  game277FreeSpins,
  game277Jackpot,
  game277Super,
  game283,
  game290,
  game333,
  game343,
  gamesOfMaas277,
  wheelGame310,
  wheelGame326,
} from '#standin/slots/externalBonus/wheelGames';
import { externalBonus } from '#standin/slots/rules/externalBonus';
import { slotGame } from '#standin/slots/slotGame';

const games = [
  game261,
  game281,
  pickGame326,
  game283,
  wheelGame326,
  wheelGame310,
  pickGame310,
  game277FreeSpins,
  game277Jackpot,
  game277Super,
  game290,
  game311,
  game333,
  game343,
  ...gamesOfMaas277,
];

export default slotGame({
  id: 991,
  isDemo: true,
  name: 'Bonus Palace',
  theme: theme('night', 'briefcase, trophy, crown, gem stone, ferris wheel, castle'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [externalBonus(games, { icon: 10, every: 20 })],
});
