import { memoryBoard } from '#framework/api/boardGames/BoardMemoryGameApi.standin';
import { MemoryGameItemState } from '#framework/api/boardGames/memoryBoardRecords';
import { picksOf } from '#framework/api/extraPicks/ExtraPickApi.standin';
import { endTutorial } from '#framework/services/tutorials/TutorialsApi.standin';
import { intoMachine, type Step } from '#standin/features';
import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';
import { memoryGameTutorialName } from './memoryBoardPolicies';

const { CLOSED, OPENED } = MemoryGameItemState;
const toBoard: readonly Step[] = [
  ...intoMachine,
  'MemoryBoardGameProgressionPanel.goPlayBtn',
  { see: 'MemoryBoardGameScreen' },
];
const card = (index: number) => ({ press: 'MemoryBoardGameItemView.itemBtn', index }) as const;

/** Two of each prize lie open: their third ones are the last five cards. */
const begin =
  (boardId: number, picks = 10) =>
  (player: Player) => {
    endTutorial(player, memoryGameTutorialName);
    picksOf(player, 'MemoryBoard').free = picks;
    const prizeIds = [0, 0, 1, 1, 2, 2, 3, 3, 4, 4, 0, 1, 2, 3, 4];
    const cards = prizeIds.map((prizeId, position) => ({ prizeId, state: position < 10 ? OPENED : CLOSED }));
    Object.assign(player.state(memoryBoard), { boardId, isUpgraded: false, cards });
  };

export default {
  'Memory board': {
    matches: {
      prepare: begin(1),
      way: [...toBoard, card(10), 6000, card(12), 6000, card(13), 6000, card(14), 9000, card(0), 3000],
    },
    lastBoard: { prepare: begin(3), way: [...toBoard, card(14), 9000] },
    lastPick: {
      prepare: begin(1, 1),
      way: [
        ...toBoard,
        card(11),
        6000,
        'MemoryBoardGameScreen.buyMoreBtn',
        'ExtraPicksPopup.buyBtns',
        'PurchaseSuccessfulPopup.collectBtn',
        3000,
        card(12),
        6000,
      ],
    },
  },
} satisfies FeatureScenes;
