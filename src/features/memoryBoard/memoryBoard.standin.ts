import { artItems, assetPack } from '#framework/api/assets/AssetsApi.standin';
import { barPositions, fillsBar } from '#framework/api/boardGames/BarAccumulationApi.standin';
import { memoryBoard } from '#framework/api/boardGames/BoardMemoryGameApi.standin';
import { MemoryGameItemState } from '#framework/api/boardGames/memoryBoardRecords';
import { picksOf } from '#framework/api/extraPicks/ExtraPickApi.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { offerToNewPlayers, repeatTutorial } from '#framework/services/tutorials/TutorialsApi.standin';
import { intoMachine, playable } from '#standin/features';
import type { Player } from '#standin/Player';
import { memoryGameTutorialName } from './memoryBoardPolicies';

const game = 'MemoryBoard';
const { CLOSED, OPENED } = MemoryGameItemState;

offerToNewPlayers(memoryGameTutorialName, [[], []]);

/** The last bar before the cap of picks is nearly full, and two of the 10,000 lie open beside the third. */
function show(player: Player) {
  player.state(barPositions)[game] = 99;
  Object.assign(picksOf(player, game), { free: 15 });
  const prizeIds = [2, 2, 2, 1, 3, 0, 1, 4, 3, 0, 4, 1, 3, 0, 4];
  const cards = prizeIds.map((prizeId, position) => ({ prizeId, state: position < 2 ? OPENED : CLOSED }));
  Object.assign(player.state(memoryBoard), { boardId: 1, isUpgraded: false, cards });
  repeatTutorial(player, memoryGameTutorialName);
}

const themeOf = (name: string, feature: FeatureType) =>
  playable({
    name,
    where: 'The panel at the left of any machine. At 20 picks the board opens.',
    way: [
      ...intoMachine,
      { see: 'MemoryBoardGameProgressionPanel' },
      { spins: 1 },
      { see: 'MemoryBoardGameScreen' },
      'MemoryBoardGameScreen.infoBtn',
      'MemoryBoardGameTutorial.nextBtn',
      'MemoryBoardGameTutorial.closeBtn',
      { press: 'MemoryBoardGameItemView.itemBtn', index: 3 },
      'MemoryBoardGameScreen.firstStateBtn',
      { press: 'MemoryBoardGameItemView.itemBtn', index: 2 },
      'MemoryBoardGameScreen.extraPickBtn',
      'ExtraPicksPopup.closeBtn',
      'MemoryBoardGameScreen.closeBtn',
    ],
    switches: [feature, FeatureType.MemoryBoardGameForceOpenAfterXSpins],
    isOff: true,
    rivals: 'board games',
    show,
  });

export default [
  assetPack(DynamicAssetKey.MemoryBoard, {
    Art_Assets_1: artItems({
      LOGO: '/assets/MemoryBoard/puzzle-piece.png',
      PICK: '/assets/MemoryBoard/pick.png',
      WIDGET_LABEL: 'Spin to fill the bar and get picks',
      WIDGET_FULL_LABEL: 'You have picks. Find three alike!',
    }),
  }),
  fillsBar(game, 5),
  themeOf('Memory board', FeatureType.RozudevOzederizSetMatchFeature),
  themeOf('Winter memory board', FeatureType.XmasSetMatchFeature),
];
