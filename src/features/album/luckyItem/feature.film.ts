import type { FeatureScenes } from '#test/features/scenes';
import { grantLuckyItem } from './LuckyItemApi.standin';

const press = 'LuckyItemPopup.switchBtn';

export default {
  'Lucky item': {
    // A second one follows.
    lastCard: {
      prepare: (player) => void grantLuckyItem(player),
      way: [
        'LuckyItemWalkthrough.nextBtn',
        'LuckyItemWalkthrough.nextBtn',
        press,
        { press, withText: 'Card 2 of 5' },
        { press, withText: 'Card 3 of 5' },
        { press, withText: 'Card 4 of 5' },
        4000,
        { press: 'LuckyItemPopup.claimBtn', withText: 'Card 5 of 5' },
        'AlbumLuckyItemPopup.closeBtn',
        'LuckyItemPopup.claimBtn',
        'AlbumLuckyItemPopup.closeBtn',
        2000,
      ],
    },
  },
} satisfies FeatureScenes;
