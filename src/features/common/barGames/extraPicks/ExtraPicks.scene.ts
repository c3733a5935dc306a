import {
  type NodeContracts,
  box,
  button,
  column,
  picture,
  row,
  scene,
  series,
  states,
  text,
} from '#engine/scene/contract';
import { amount, thing } from '#engine/scene/pieces';

const offerOf = <const G extends NodeContracts>(words: string, goods: G) =>
  states(['Show', 'Hide'], {
    card: column(
      { look: 'panel', size: [200, 300], gap: 8, padding: 10 },
      {
        goods: box(
          { size: [120, 110] },
          { halo: picture('circle', { size: [108, 108], tint: 'gold', pin: 'center' }), ...goods },
        ),
        picksTexts: text(`{0} ${words}`, { fontSize: 32, size: [180, 40] }),
        bonus: amount('coin', 'coinsTexts', text('+ {0}', { fontSize: 22, color: 'gold', size: [130, 30] })),
        buyBtns: button()
          .with({ size: [170, 58], tint: 'go' })
          .containing({ priceTexts: text('$1.99', { fontSize: 28, size: [140, 36] }) }),
      },
    ),
  });

/** A page that sells up to three numbers of picks, filled by `showPickOffers`. `goods` lie on each offer. */
export const shelfOf = <const G extends NodeContracts>(path: string, words: string, goods: G) =>
  scene({
    path,
    root: 'popup',
    title: `More ${words}`,
    nodes: {
      shelf: row({ gap: 12 }, { offers: series('offer_{0}', 3, offerOf(words, goods)) }),
      closeBtn: button(),
    },
  });
export const picksShelf = (path: string, of: string, words: string) =>
  shelfOf(path, words, { pick: thing(of, 80, { pin: 'center' }) });

export const extraPicksPopup = picksShelf('ExtraPicks/PaymentPage/screen.object', 'pick', 'picks');
export const extraKeysPopup = picksShelf('ExtraPicks/PaymentPage/keys.object', 'key', 'keys');
export const extraWheelsPopup = picksShelf('ExtraPicks/PaymentPage/wheels.object', 'ferris wheel', 'wheels');
