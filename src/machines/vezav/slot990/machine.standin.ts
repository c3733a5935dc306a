import { theme } from '#standin/art/themes';
import { arenaTables, jackpotLadder, miniGame237Rounds } from '#standin/slots/miniGames/levelGames';
import {
  animalSet,
  characterPick,
  goblinsReveal,
  heartSet,
  levelPicks,
  pickGame,
  rapidFire,
  twoRoundBoards,
} from '#standin/slots/miniGames/pickGames';
import { chestTreasure, crystalGoal } from '#standin/slots/miniGames/roundGames';
import {
  boostWheels,
  jackpotPanelWheel,
  spinsWheel,
  upgradeWheels,
  wheelPick,
} from '#standin/slots/miniGames/wheelGames';
import { miniGames } from '#standin/slots/rules/miniGames';
import { slotGame } from '#standin/slots/slotGame';

const games = [
  pickGame,
  rapidFire,
  animalSet,
  heartSet,
  goblinsReveal,
  twoRoundBoards,
  characterPick,
  chestTreasure,
  crystalGoal,
  crystalGoal,
  jackpotLadder,
  ...miniGame237Rounds,
  arenaTables,
  spinsWheel,
  wheelPick,
  upgradeWheels,
  levelPicks(2),
  levelPicks(3),
  jackpotPanelWheel,
  boostWheels,
];

export default slotGame({
  id: 990,
  isDemo: true,
  name: 'Bonus Fair',
  theme: theme('red', 'circus tent, admission tickets, carousel horse, balloon, popcorn, lollipop'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [miniGames(games, { icon: 10, every: 20 })],
});
