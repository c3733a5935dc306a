import { box, button, column, picture, row, series, states, text } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

/** Three cards in a row, each of which sells an amount of one thing: `goodsShelf('glowing star', '{0} stars')`. */
export const goodsShelf = (of: string, words: string) =>
  row(
    { gap: 12 },
    {
      offers: series(
        'offer_{0}',
        3,
        states(['Show', 'Hide'], {
          card: column(
            { look: 'panel', size: [200, 310], gap: 6, padding: 10 },
            {
              goods: box(
                { size: [130, 104] },
                {
                  halo: picture('rays', { size: [150, 150], pin: 'center', opacity: 0.6 }),
                  goods: thing(of, 92, { pin: 'center' }),
                },
              ),
              amountTexts: text(words, { fontSize: 30, size: [180, 38], color: 'gold' }),
              extrasHolders: bare(170, 66),
              buyBtns: button()
                .with({ size: [170, 56], tint: 'go', label: '' })
                .containing({ priceTexts: text('$1.99', { fontSize: 28, size: [140, 36] }) }),
            },
          ),
        }),
      ),
    },
  );
