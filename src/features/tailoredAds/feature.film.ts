import type { FeatureScenes } from '#test/features/scenes';

const open = ['TopPanel.optionsBtn', { see: 'SettingsPopup' }, 1000] as const;
const change = [...open, 'SettingsPopup.personalAdsBtn', 'SettingsPopup.doneBtn', 1000] as const;

export default {
  'Personal ads': { acceptedThenRefused: { way: [...change, ...change, ...open] } },
} satisfies FeatureScenes;
