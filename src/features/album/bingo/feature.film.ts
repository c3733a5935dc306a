import type { Step } from '#standin/features';
import type { FeatureScenes } from '#test/features/scenes';
import { albumState, cardsFor, daubedCards } from '../album.standin';

export default {
  'Album bingo': {
    // Two cards wait: the first completes two lines, and the second the board.
    full: {
      prepare(player) {
        const ids = Array.from({ length: 16 }, (_none, index) => cardsFor(player)[4 + 7 * index]!.id);
        for (const id of ids) player.state(albumState).cards[id] = { count: 1, isNew: false, timeStamp: player.now };
        player.state(daubedCards).splice(0, 16, ...ids.filter((_id, index) => index !== 5 && index !== 6));
      },
      way: [
        'AlbumTabButton.tabBtn',
        'VarnicaAscensionAlbumPage.bingoBtn',
        ...Array<Step>(6).fill('VudavEzozodBingoBoardWalkthrough.nextBtn1'),
        'VudavEzozodBingoBoardWalkthrough.gotIt',
        'BingoRewardPopup.collectBtn',
        2000,
        'BingoRewardPopup.collectBtn',
        4000,
      ],
    },
  },
} satisfies FeatureScenes;
