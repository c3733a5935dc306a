import {
  box,
  button,
  column,
  label,
  picture,
  row,
  scene,
  series,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, shining, thing } from '#engine/scene/pieces';

const square = [120, 100] as const;
const gap = 6;
const columnsCount = 3;
const itemsCount = 9;
const grid = [3 * square[0] + 2 * gap, 3 * square[1] + 2 * gap] as const;
const side = 350;

const flightOf = (index: number) => `Fly${index + 1}` as const;
const placeOf = (index: number) =>
  [(index % columnsCount) * (square[0] + gap) + 30, Math.floor(index / columnsCount) * (square[1] + gap) + 20] as const;

export const rorurOrizedoPopup = scene({
  path: 'RorurOrizedo/RorurOrizedoPopup/sceneMain.object',
  root: 'popup',
  title: 'Lucky Scratch',
  nodes: {
    body: row(
      { gap: 20 },
      {
        board: box(
          { size: grid },
          {
            squares: box(
              { size: grid, columns: columnsCount, gap },
              {
                scratches: series(
                  'scratch_{0}',
                  itemsCount,
                  timed(
                    { Covered: 0, Scratched: 600, Shown: 300 },
                    {
                      nodes: {
                        paper: picture('field', { size: square, at: [0, 0] }),
                        prize: picture('tile', { size: square, at: [0, 0], tint: 'gold', shownIn: ['Scratched'] }),
                        multiplierTexts: text('x10', {
                          fontSize: 40,
                          size: [110, 54],
                          pin: 'center',
                          shownIn: ['Scratched', 'Shown'],
                        }),
                        shade: picture('tile', {
                          size: square,
                          at: [0, 0],
                          tint: 'black',
                          opacity: 0.4,
                          shownIn: ['Shown'],
                        }),
                        foil: picture('tile', { size: square, at: [0, 0], tint: 'line', shownIn: ['Covered'] }),
                        clover: thing('four leaf clover', 54, { pin: 'center', shownIn: ['Covered'] }),
                        crumbs: sparks({ size: square, at: [0, 0], shownIn: ['Scratched'] }),
                        itemBtns: button('Dis', 'Up').with({ size: square, at: [0, 0], look: 'none', label: '' }),
                      },
                    },
                  ).with({ size: square, look: 'none' }),
                  1,
                ),
              },
            ),
            icon: timed(
              {
                Hide: 0,
                Fly1: 500,
                Fly2: 500,
                Fly3: 500,
                Fly4: 500,
                Fly5: 500,
                Fly6: 500,
                Fly7: 500,
                Fly8: 500,
                Fly9: 500,
              },
              {
                nodes: Object.fromEntries(
                  Array.from({ length: itemsCount }, (_none, index) => [
                    `coin${index}`,
                    thing('coin', 60, { at: placeOf(index), shownIn: [flightOf(index)], motion: 'hop' }),
                  ]),
                ),
              },
            ).with({ size: grid, at: [0, 0], look: 'none', overlaps: true }),
          },
        ),
        phases: states(['Offer', 'Play', 'Result'], {
          offer: column(
            { gap: 10, size: [side, grid[1]], shownIn: ['Offer', 'Play'] },
            {
              words: label('Scratch one square, and win again what you have just bought, times', {
                fontSize: 20,
                size: [side - 50, 76],
                lines: 3,
              }),
              range: row(
                { gap: 8 },
                {
                  txt_min: text('1', { fontSize: 44, size: [70, 56], color: 'gold' }),
                  dash: label('to', { fontSize: 22, size: [34, 30] }),
                  txt_max: text('10', { fontSize: 44, size: [70, 56], color: 'gold' }),
                },
              ),
              benefitsHolder: bare(side, 66),
              buyBtn: button('Up', 'Dis')
                .with({ label: '', size: [240, 62], tint: 'go', shownIn: ['Offer'] })
                .containing({ costText: text('$0.99', { fontSize: 28, size: [220, 38] }) }),
              playWords: label('Pick a square!', { fontSize: 28, size: [side, 62], color: 'gold', shownIn: ['Play'] }),
            },
          ),
          result: column(
            { gap: 10, size: [side, grid[1]], shownIn: ['Result'] },
            {
              coinScrachIcons: states(['Hidden', 'Icon'], { heap: shining('coin', 90, { shownIn: ['Icon'] }) }).with({
                size: [90, 90],
                look: 'none',
              }),
              product: row(
                { gap: 6 },
                {
                  win_txt: text('300,000', { fontSize: 24, size: [170, 34], align: 'right' }),
                  times: label('x', { fontSize: 24, size: [22, 34] }),
                  multiplayer_txt: text('10', { fontSize: 24, size: [110, 34], align: 'left' }),
                },
              ),
              txt_won: text('3,000,000', { fontSize: 40, size: [side, 52], color: 'gold' }),
              collectBtn: button('Dis', 'Up').with({ label: 'Collect', size: [240, 62], fontSize: 28, tint: 'go' }),
            },
          ),
        }).with({ size: [side, grid[1]], look: 'none', flow: 'stack' }),
      },
    ),
    closeBtn: button('Up', 'Dis'),
  },
});
