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
import { bare, thing, turningRays } from '#engine/scene/pieces';

const square = [120, 100] as const;
const gap = 6;
const gridWidth = 3 * square[0] + 2 * gap;
const gridHeight = 3 * square[1] + 2 * gap;
const origin = { fontSize: 22, size: [560, 30] } as const;
const line = { fontSize: 24, size: [gridWidth, 34] } as const;

export const scratchCardPopup = scene({
  path: 'ScratchCard/{Winner}Card/scene.object',
  args: ['Winner', 'Collectibles'],
  root: 'popup',
  title: 'Scratch Card',
  nodes: {
    body: column(
      { gap: 12 },
      {
        origin: states(['Gift', 'Spins'], {
          ofGift: label('Here is your card: scratch it for coins!', { ...origin, shownIn: ['Gift'] }),
          ofSpins: label('A gift for your spins: scratch it for coins!', { ...origin, shownIn: ['Spins'] }),
        }).with({ size: [560, 30], look: 'none', flow: 'stack' }),
        card: row(
          { gap: 20 },
          {
            coinGrid: box(
              { size: [gridWidth, gridHeight], columns: 3, gap },
              { coinHolders: series('coin_{0}', 9, bare(...square), 1) },
            ),
            side: column(
              { gap, size: [gridWidth, gridHeight] },
              {
                backgrounds: states(['Default', 'Dynamic'], {
                  rays: turningRays(220),
                  ticket: thing('admission tickets', 110, { pin: 'center', shownIn: ['Default'] }),
                  backgroundPlaceHolder: bare(110, 110, { pin: 'center', shownIn: ['Dynamic'] }),
                  powerPlaceHolder: bare(48, 48, { pin: 'center', at: [56, 34], shownIn: ['Dynamic'] }),
                }).with({ size: [gridWidth, 114], look: 'none', flow: 'stack' }),
                scratchCommunications: states(['ShowCoins', 'HideCoins', 'ShowMultiplier', 'HideMultiplier', 'Win'], {
                  coinsLine: row(
                    { gap: 6, pin: 'center', shownIn: ['ShowCoins'] },
                    {
                      coinsVerb: label('Scratch', { fontSize: 24, size: [92, 34] }),
                      pickAmountCoins: text('3', { fontSize: 32, size: [24, 42], color: 'gold' }),
                      squaresTxtStates: states(['One', 'Many'], {
                        one: label('more square', { fontSize: 24, size: [150, 34], shownIn: ['One'] }),
                        many: label('more squares', { fontSize: 24, size: [150, 34], shownIn: ['Many'] }),
                      }).with({ size: [150, 34], look: 'none', flow: 'stack' }),
                    },
                  ),
                  multiplierLine: row(
                    { gap: 6, pin: 'center', shownIn: ['ShowMultiplier'] },
                    {
                      multiplierVerb: label('Now scratch', { fontSize: 24, size: [136, 34] }),
                      pickAmountMultiplier: text('1', { fontSize: 32, size: [24, 42], color: 'gold' }),
                      multiplierNoun: label('multiplier', { fontSize: 24, size: [120, 34] }),
                    },
                  ),
                  timeText: text('or it scratches itself in {0} s', {
                    fontSize: 17,
                    size: [gridWidth, 22],
                    pin: 'bottom',
                    shownIn: ['ShowCoins', 'ShowMultiplier'],
                  }),
                  winLines: column(
                    { gap: 0, pin: 'center', shownIn: ['Win'], motion: 'springIn' },
                    {
                      productText: text('{0} x {1}', line),
                      winText: text('1,000,000', { ...line, fontSize: 36, size: [gridWidth, 48], color: 'gold' }),
                    },
                  ),
                }).with({ size: [gridWidth, 86], look: 'none', flow: 'stack' }),
                multiplierRow: row({ gap }, { multiplierHolders: series('multiplier_{0}', 3, bare(...square), 1) }),
              },
            ),
          },
        ),
        collectBtn: button('Dis', 'Up').with({ label: 'Collect', size: [240, 60], fontSize: 28, tint: 'go' }),
      },
    ),
  },
});

export const scratchItem = scene({
  path: 'ScratchCard/item.object',
  max: 12,
  size: square,
  nodes: {
    square: timed(
      { Covered: 0, Scratch: 500, Scratched: 0, Missing: 250, Picked: 500 },
      {
        nodes: {
          paper: picture('field', { size: square, at: [0, 0] }),
          prize: picture('tile', { size: square, at: [0, 0], tint: 'gold', shownIn: ['Picked'] }),
          amountText: text('100K', {
            fontSize: 32,
            size: [110, 44],
            pin: 'center',
            shownIn: ['Scratch', 'Scratched', 'Missing', 'Picked'],
          }),
          shade: picture('tile', { size: square, at: [0, 0], tint: 'black', opacity: 0.4, shownIn: ['Missing'] }),
          foil: states(['Coins', 'Multiplier'], {
            silver: picture('tile', { size: square, at: [0, 0], tint: 'sky', shownIn: ['Coins'] }),
            violet: picture('tile', { size: square, at: [0, 0], tint: 'accent', shownIn: ['Multiplier'] }),
            coin: thing('coin', 54, { pin: 'center', shownIn: ['Coins'] }),
            times: label('x ?', { fontSize: 28, size: [104, 40], pin: 'center', shownIn: ['Multiplier'] }),
          }).with({ size: square, at: [0, 0], look: 'none', shownIn: ['Covered'] }),
          turn: states(['Now', 'NotNow'], {
            veil: picture('tile', { size: square, at: [0, 0], tint: 'black', opacity: 0.5, shownIn: ['NotNow'] }),
          }).with({ size: square, at: [0, 0], look: 'none', shownIn: ['Covered'] }),
          crumbs: sparks({ size: square, at: [0, 0], shownIn: ['Scratch', 'Picked'] }),
          itemBtn: button('Dis', 'Up').with({ size: square, at: [0, 0], look: 'none', label: '' }),
        },
      },
    ).with({ size: square, at: [0, 0], look: 'none' }),
  },
});
