import { intoMachine } from '#standin/features';
import { experienceFor } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';
import { skins } from './data/SkinSpinApi.standin';

export default {
  Skins: {
    wornThenWonByLevel: {
      prepare: (player) => {
        player.account.experience = experienceFor(6) - 1;
        player.state(skins).ownedSkins = [];
      },
      way: [
        ...intoMachine,
        'SkinEntrance.entranceBtn',
        'SkinSpinWelcome.nextBtn',
        'SkinSpinReward.galleryBtn',
        { press: 'SkinSpinGalleryItem.skinBtn', withText: 'Ocean' },
        'SkinSpinGalleryPopup.closeBtn',
        { spins: 1 },
        'LevelUpPopup.continueBtn',
        5000,
        'SkinEntrance.entranceBtn',
      ],
    },
  },
} satisfies FeatureScenes;
