import { box, button, label, picture, row, scene, series, sound, states, text, timed } from '#engine/scene/contract';
import { amount, shining, thing } from '#engine/scene/pieces';
import { bonusBoard } from '../common/Bonuses.scene';
import { pickItem } from '../minigame/Bonus.scene';

const looks = {
  size: [130, 122],
  cover: 'briefcase',
  won: { selected: 'crown', win: 'money bag' },
  missed: { excluded: 'money with wings' },
} as const;
const mark = states(['hide', 'own'], { crown: thing('crown', 44) }).with({ pin: 'topLeft', shownIn: ['default'] });
const appearing = { hide: 0, appear: 400, static: 0, faded: 0 };

export const bonus261Scene = bonusBoard('SlotBonuses/Bonus{261}/BonusGame.object', 'GOLDEN DEAL', 'gold', {
  first_pick_sound: sound(),
  popup: timed({ default: 0, show: 300 }).with({ at: [0, 0] }),
  multipliersAnimation: timed(appearing, {
    nodes: {
      multipliers: series(
        'multiplier_{0}',
        12,
        states(['active', 'excluded'], {
          lit: picture('tile', { tint: 'gold', size: [88, 56], pin: 'center', shownIn: ['active'] }),
          dark: picture('tile', { tint: 'panel', size: [88, 56], pin: 'center', opacity: 0.4, shownIn: ['excluded'] }),
          multiplierText: text('x10', { size: [80, 40], fontSize: 28, pin: 'center', shownIn: ['active'] }),
        }).with({ size: [88, 56] }),
      ),
    },
  }).with({ size: [190, 390], columns: 2, gap: 8 }),
  itemsAnimation: timed(appearing, {
    nodes: { items: series('item_{0}', 12, pickItem({ ...looks, more: { mark } })) },
  }).with({ size: [552, 390], columns: 4, gap: 8 }),
  pickIndicator: timed(
    { hide: 0, first: 900, last: 900 },
    {
      nodes: {
        first: box(
          { look: 'pill', size: [560, 90], pin: 'center', shownIn: ['first'], motion: 'springIn' },
          { words: picture({ words: 'PICK YOUR CASE' }, { size: [520, 80] }) },
        ),
        last: box(
          { look: 'pill', size: [560, 90], pin: 'center', shownIn: ['last'], motion: 'springIn' },
          { words: picture({ words: 'LAST CHANCE' }, { size: [520, 80] }) },
        ),
      },
    },
  ).with({ size: [560, 90], pin: 'center' }),
});

export const offerPopup261 = scene({
  path: 'SlotBonuses/Bonus{261}/offerPopup.object',
  root: 'popup',
  title: 'THE OFFER',
  nodes: {
    prize: shining('telephone', 110),
    words: label('The bank would buy your case for', { fontSize: 24 }),
    total: amount('coin', 'offer', text('25,000', { size: [260, 56], fontSize: 48, color: 'gold' })),
    next: text('', { size: [460, 30], fontSize: 22, color: 'quiet' }),
    choices: row(
      { gap: 20 },
      {
        acceptBtn: button().with({ size: [200, 60], tint: 'go', label: 'Take it', fontSize: 28 }),
        rejectBtn: button().with({ size: [200, 60], label: 'Play on', fontSize: 28 }),
      },
    ),
  },
});
