import { answers, playerState } from '#standin/answers';
import { playable } from '#standin/features';
import { TailoredAdsApi } from './TailoredAdsApi';

const consent = playerState('tailoredAds', () => ({ status: 'Declined', lastAcceptedTs: 0 }));

export default [
  answers(TailoredAdsApi, {
    getStatusAsync: (_fields, player) => ({ userId: player.id, configId: 1, assetId: 1, ...player.state(consent) }),
    setStatusAsync: ({ status }, player) => {
      const state = player.state(consent);
      state.status = status;
      if (status === 'Accepted') state.lastAcceptedTs = player.now;
    },
  }),
  playable({
    name: 'Personal ads',
    where: 'Settings, then the switch "Personal ads"',
    way: ['TopPanel.optionsBtn', { see: 'SettingsPopup' }],
    switches: [],
  }),
];
