import { box, button, column, label, picture, row, scene, series, states, text, timed } from '#engine/scene/contract';
import { celebration, thing } from '#engine/scene/pieces';

export const cardsOnPage = 5;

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
          again: prize('PickAgain', 'crystal ball', 'Pick again x2'),
          collected: prize('Collected', 'trophy', 'Collected'),
        }).with({ size: [124, 160], pin: 'center', flow: 'stack' }),
      },
    ),
  });

const pageStates = ['page_0', 'page_1', 'page_2'] as const;

/** For a machine's own scenes: the pages of its prize book. */
export const prizeBookPopup = (pageNames: readonly [string, string, string]) =>
  scene({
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
      closeBtn: button(),
      completed: timed(
        { hide: 0, show: 1800 },
        { nodes: { cheer: celebration('PAGE COMPLETE', { pin: 'center', shownIn: ['show'] }) } },
      ).with({ size: [620, 200], pin: 'center', flow: 'stack' }),
    },
  });
