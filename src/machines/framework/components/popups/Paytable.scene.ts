import { box, button, container, scene, series, sprite, text } from '#engine/scene/contract';

/** The icons whose pictures the pay table has. */
export const paytableIconCount = 16;

const symbols = Array.from({ length: paytableIconCount }, (_, icon) => `machine symbol ${icon}`);

export const paytableScene = scene({
  path: 'slot/popups/paytable/scene.object',
  root: 'popup',
  title: 'Pay Table',
  flow: 'column',
  nodes: {
    table: box(
      { columns: 5, gap: 8 },
      {
        entries: series(
          'entry_{0}',
          10,
          container({
            symbol: sprite({ of: symbols }, { size: [50, 50], pin: 'left', at: [4, 0] }),
            prizes: text('6: 250,000\n5: 50,000\n4: 10,000\n3: 2,000', {
              lines: 4,
              fontSize: 15,
              color: 'gold',
              align: 'left',
              size: [86, 78],
              pin: 'right',
              at: [2, 0],
            }),
          }).with({ look: 'field', size: [146, 92] }),
        ),
      },
    ),
    betTxt: text('Prizes in coins, at a bet of 25,000 on 25 lines', { fontSize: 20, size: [700, 30] }),
    closeBtn: button(),
  },
});
