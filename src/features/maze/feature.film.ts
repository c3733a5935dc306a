import { picksOf } from '#framework/api/extraPicks/ExtraPickApi.standin';
import { endTutorial } from '#framework/services/tutorials/TutorialsApi.standin';
import { intoMachine, type Step } from '#standin/features';
import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';
import { MazeDoorState } from './MazeApi';
import { maze } from './MazeApi.standin';
import { MazeWalkthroughNames } from './scoped/MazeWalkthroughNames';

const { Empty } = MazeDoorState;
const toMaze: readonly Step[] = [...intoMachine, 'MazeProgressionPanel.goPlayBtn', { see: 'MazeRoomScene' }];
const door = (index: number) => ({ press: 'MazeDoor.doorBtn', index }) as const;

const begin =
  (room: object, keys = 10) =>
  (player: Player) => {
    for (const name of Object.values(new MazeWalkthroughNames())) endTutorial(player, name);
    picksOf(player, 'Maze').free = keys;
    Object.assign(player.state(maze), { doors: {} }, room);
  };
/** Lets chance put this behind the next door: a higher prize for 5, nothing for less, and coins for more. */
const luck = (doorsLeft: number, wanted: number) => (player: Player) => {
  const { account, random } = player;
  let seed = 0;
  do account.random = ++seed;
  while (!random.next(doorsLeft) || random.next(10) !== wanted);
  account.random = seed;
};

export default {
  Maze: {
    doors: {
      prepare: begin({ roomNumber: 2 }),
      way: [
        ...toMaze,
        door(0),
        'MazeRewardPopup.collectBtn',
        2000,
        luck(4, 2),
        door(1),
        4000,
        luck(3, 5),
        door(2),
        3000,
        'MazeUpgradedPrizePopup.okBtn',
        4000,
        luck(2, 5),
        door(3),
        3000,
        'MazeUpgradedPrizePopup.okBtn',
        3000,
        door(4),
        8000,
      ],
    },
    lastRoom: {
      prepare: begin({ roomNumber: 9, doors: { 0: Empty, 2: Empty } }),
      way: [...toMaze, door(1), 'MazeMilestoneCompletePopup.collectBtn', 8000],
    },
    lastKey: {
      prepare: begin({ roomNumber: 1 }, 1),
      way: [
        ...toMaze,
        door(0),
        'MazeRewardPopup.collectBtn',
        'MazeOutOfKeysDialog.buyBtn',
        'ExtraPicksPopup.buyBtns',
        'PurchaseSuccessfulPopup.collectBtn',
        3000,
        door(1),
        6000,
      ],
    },
  },
} satisfies FeatureScenes;
