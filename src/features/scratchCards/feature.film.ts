import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';

const squares = [0, 4, 8, 10].map((index) => ({ press: 'ScratchItem.itemBtn', index }) as const);
const scratch = [...squares, 'ScratchCardPopup.collectBtn', 1500] as const;
const bringNext = (player: Player) => {
  const { features } = player.world;
  features.show(player, features.find('Scratch cards')!);
};

export default {
  'Scratch cards': {
    threeCards: { way: [...scratch, bringNext, ...scratch, bringNext, ...scratch] },
    byItself: { way: [{ see: 'ScratchCardPopup' }, 65_000, 'ScratchCardPopup.collectBtn', 1500] },
  },
} satisfies FeatureScenes;
