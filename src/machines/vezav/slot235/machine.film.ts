import type { Scenes } from '#test/machines/scenes';

const wholeParty = { party: { 10: [12, 13, 14, 15] } };

export default {
  heroes: [{ rule: 'party' }, { rule: 'bows' }, { rule: 'party' }, { rule: 'party' }],
  reSpinsOfAll: { rule: 'reSpins', state: wholeParty },
  reSpinOfNone: { rule: 'reSpins', state: { party: {} } },
  adventureOfAll: { rule: 'freeSpins', state: wholeParty },
} satisfies Scenes;
