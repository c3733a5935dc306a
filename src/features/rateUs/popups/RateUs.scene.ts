import { button, label, row, scene, series, states } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const words = (text: string) => label(text, { size: [460, 56], lines: 2 });

const starStates = states(['Dark', 'Lit'], {
  dark: thing('star', 64, { tint: 'line', shownIn: ['Dark'] }),
  lit: thing('star', 64, { shownIn: ['Lit'], motion: 'springIn' }),
}).with({ flow: 'stack' });
const star = button()
  .containing({ starStates })
  .with({ size: [72, 72], look: 'none', label: '' });

export const newRatingPopup = scene({
  path: 'RateUs/NewPopup/screen.object',
  root: 'popup',
  title: 'Having Fun?',
  about: 'smiling face with heart eyes',
  flow: 'column',
  nodes: {
    question: label('How many stars do you give the game?', { size: [460, 30] }),
    starRow: row({ gap: 8 }, { stars: series('star_{0}', 5, star) }),
    submitBtn: button('Dis', 'Up'),
    closeBtn: button(),
  },
});

export const lowRatingPopup = scene({
  path: 'RateUs/FeedbackLowRatePopup/screen.object',
  root: 'popup',
  title: 'Thank You',
  about: 'hammer and wrench',
  flow: 'column',
  nodes: {
    promise: words('We are sorry that you are not enjoying it, and we are working to do better.'),
    okBtn: button(),
  },
});

export const storeRatingPopup = scene({
  path: 'RateUs/AppStorePopup/screen.object',
  root: 'popup',
  title: 'Tell the World',
  about: 'glowing star',
  flow: 'column',
  nodes: {
    request: words('Would you take a moment to rate the game in the store?'),
    buttons: row({ gap: 16 }, { laterBtn: button(), rateBtn: button().with({ label: 'Rate now', tint: 'go' }) }),
  },
});
