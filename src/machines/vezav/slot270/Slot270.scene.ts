import { box, button, column, label, picture, row, scene, series, states, text, timed } from '#engine/scene/contract';
import { celebration, thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { spinsWonPopup, winPopup } from '../../framework/components/popups/Features.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { cardsOnPage, substituteIcons, watermarkIcons } from './Slot270Config';

export const slot270Icons = featureIconsScene({ ids: [...watermarkIcons, ...substituteIcons] });

const levels = ['level_0', 'level_1', 'level_2', 'level_3'] as const;
const level = (count: number) =>
  row(
    { size: [120, 34], gap: 2, shownIn: [levels[count]!] },
    Object.fromEntries(
      [1, 2, 3].map((one) => [`drop_${count}_${one}`, thing('droplet', 32, { opacity: one <= count ? 1 : 0.25 })]),
    ),
  );

export const slot270Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    feature_panel: states(levels, {
      panel: column(
        { look: 'panel', size: [140, 150], gap: 2, padding: 6 },
        {
          panelWords: label('Free spin reels', { fontSize: 17 }),
          pearl: thing('trident emblem', 48),
          drops: box(
            { size: [120, 34], flow: 'stack' },
            { none: level(0), one: level(1), two: level(2), three: level(3) },
          ),
          remain_txt: text('8 to go', { fontSize: 19, color: 'gold', size: [124, 24] }),
        },
      ),
    }).with({ size: [140, 150], at: [968, 166] }),
    denomination_badge: states(['hide', 'show'], {
      badge: row(
        { look: 'pill', size: [140, 34], gap: 4, shownIn: ['show'], motion: 'springIn' },
        { drop: thing('droplet', 26), factor: label('count twice', { fontSize: 16, color: 'gold' }) },
      ),
    }).with({ size: [140, 34], at: [968, 322] }),
    ...infoTooltip('Three books open a card. Drops take low icons off the reels of the next free spins!', {
      about: 'open book',
    }),
  },
});

const prize = (kind: string, of: string, words: string) =>
  column({ size: [124, 130], gap: 4, shownIn: [kind] }, { art: thing(of, 88), words: label(words, { fontSize: 18 }) });
const open = ['opened', 'selected'];

const card = button('disable', 'enable', 'unlocked', 'opened', 'selected')
  .with({ label: '', size: [128, 172], look: 'card', flow: 'stack' })
  .containing({
    cover: thing('closed book', 92, { pin: 'center', at: [0, -16], shownIn: ['disable', 'enable', 'unlocked'] }),
    invite: label('Open', { fontSize: 22, pin: 'bottom', at: [0, 14], color: 'gold', shownIn: ['unlocked'] }),
    glow: picture('glow', { size: [190, 240], pin: 'center', tint: 'gold', opacity: 0.5, shownIn: ['selected'] }),
    content: box(
      { size: [124, 160], pin: 'center', flow: 'stack', shownIn: open },
      {
        prizes: states(['Closed', 'Coins', 'FreeSpins', 'PickAgain', 'Collected'], {
          coins: thing('money bag', 82, { pin: 'top', at: [0, 12], shownIn: ['Coins'] }),
          amounts: text('1,000', { size: [112, 36], pin: 'bottom', at: [0, 16], fontSize: 30, color: 'gold' }).with({
            shownIn: ['Coins'],
          }),
          spins: prize('FreeSpins', 'machine hero', 'Free spins'),
          again: prize('PickAgain', 'crystal ball', 'Pick again ×2'),
          collected: prize('Collected', 'trophy', 'Collected'),
        }).with({ size: [124, 160], pin: 'center', flow: 'stack' }),
      },
    ),
  });

const pageNames = ['Coral Reef', 'Sunken City', 'Deep Sea'];
const pageStates = ['page_0', 'page_1', 'page_2'] as const;

export const albumScene = scene({
  path: 'slot/album/scene.object',
  root: 'popup',
  title: 'Prize Book',
  flow: 'column',
  nodes: {
    pages: states(
      pageStates,
      Object.fromEntries(
        pageStates.map((page, index) => [
          `item_of_${page}`,
          states(['locked', 'unlocked'], {
            [`name_${page}`]: label(`Page ${index + 1}: ${pageNames[index]}`, { fontSize: 26, pin: 'center' }),
          }).with({ id: 'item', size: [420, 36], pin: 'center', shownIn: [page] }),
        ]),
      ),
    ).with({ size: [420, 36], flow: 'stack' }),
    cards: row({ gap: 10 }, { chooseButtons: series('choose_{0}', cardsOnPage, card) }),
    hint: label('A full page wins super free spins!', { fontSize: 20 }),
    turning: row(
      { gap: 24 },
      {
        previousPageBtn: button('enable', 'disable').with({ label: 'Previous', size: [130, 48], fontSize: 20 }),
        nextPageBtn: button('enable', 'disable').with({ label: 'Next', size: [130, 48], fontSize: 20 }),
      },
    ),
    completed: timed(
      { hide: 0, show: 1800 },
      { nodes: { cheer: celebration('PAGE COMPLETE', { pin: 'center', shownIn: ['show'] }) } },
    ).with({ size: [620, 200], pin: 'center', flow: 'stack' }),
  },
});

export const bookFreeSpinsScene = spinsWonPopup('slot/popups/book/free_spins.object', 'FREE SPINS');
export const pageCompletedScene = spinsWonPopup('slot/popups/book/page_completed.object', 'SUPER SPINS');
export const bookWinScene = winPopup('slot/popups/book/win.object', 'BOOK WIN');
