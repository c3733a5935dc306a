import { scene, label, text, picture, states, box, button, column, row } from '#engine/scene/contract';
import { amount, bare, thing } from '#engine/scene/pieces';

export const starStorePage = scene({
  path: '{VarnicaAscension}/StarStore/page.object',
  size: [820, 400],
  nodes: {
    words: label('Duplicate cards turn into stars. Spend them here!\nWith a Lucky Item you choose a card.', {
      size: [700, 46],
      fontSize: 19,
      lines: 2,
      pin: 'top',
      at: [0, -6],
    }),
    itemsHolder: bare(780, 310, { pin: 'top', at: [0, 66] }),
  },
});

const digits = () => text('00', { size: [34, 32], fontSize: 22 });
export const starStoreItem = scene({
  path: '{VarnicaAscension}/StarStore/item.object',
  max: 6,
  size: [180, 300],
  nodes: {
    face: picture('card', { tint: 'accent', size: [180, 300], pin: 'center' }),
    rays: picture('rays', { tint: 'white', size: [174, 190], pin: 'top', at: [0, 20] }),
    star: thing('glowing star', 54, { pin: 'top', at: [0, -20] }),
    commonRewardHolder: bare(160, 150, { pin: 'top', at: [0, 46] }),
    offer: states(['Paid', 'Timer'], {
      cost: box(
        { pin: 'top', shownIn: ['Paid'] },
        { stars: amount('star', 'priceText', text('180', { size: [64, 34], fontSize: 26, color: 'gold' })) },
      ),
      purchaseBtn: button('Up', 'Dis').with({
        size: [150, 50],
        label: 'Get',
        tint: 'go',
        pin: 'bottom',
        shownIn: ['Paid'],
      }),
      wait: column(
        { gap: 4, pin: 'center', shownIn: ['Timer'] },
        {
          clock: thing('hourglass not done', 40),
          time: row(
            { gap: 0 },
            { hours: digits(), a: label(':'), minutes: digits(), b: label(':'), seconds: digits() },
          ),
        },
      ),
    }).with({ size: [170, 90], pin: 'bottom', at: [0, 14] }),
  },
});

export const starShopInfo = scene({
  path: '{VarnicaAscension}/StarStore/info.object',
  root: 'popup',
  title: 'Star Store',
  about: 'glowing star',
  nodes: {
    words: label(
      'A duplicate card gives as many stars as it shows. An offer that you buy comes back after a while. ' +
        'With a Lucky Item you choose a card for your album.',
      { size: [460, 128], lines: 4 },
    ),
    okBtn: button().with({ label: 'Got it' }),
  },
});
