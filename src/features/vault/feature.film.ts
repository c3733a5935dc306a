import { CAP, vault } from '#framework/api/vault/Vault2Api.standin';
import type { FeatureScenes } from '#test/features/scenes';

const unlock = [
  'TopPanel.vault2Button',
  'Vault2InformationScreen.unlockBtn',
  'Vault2FinishCollectScreen.collectBtn',
  'VudavEzozodPotPopup.openBtn',
  'VudavEzozodPotPopup.collectBtn',
  'SuperBonusDiceScreen.closeBtn',
  1500,
] as const;

export default {
  'Coin vault': {
    fullThenAgain: {
      prepare: (player) => void Object.assign(player.state(vault), { balance: CAP, superSizedMultiplier: 0 }),
      way: [...unlock, ...unlock],
    },
  },
} satisfies FeatureScenes;
