import { button, column, label, picture, scene, sprite, states, text } from '#engine/scene/contract';
import { amount, bare, shining } from '#engine/scene/pieces';

export const purchaseSuccessfulPopup = scene({
  path: 'Popups/PaymentPage/purchaseSuccessful.object',
  root: 'popup',
  title: 'All Yours!',
  nodes: {
    content: column(
      { gap: 10 },
      {
        prize: shining('wrapped gift', 120),
        aboutStates: states(['Bought', 'Free'], {
          bought: label('Your purchase was successful', { size: [440, 30], fontSize: 22, shownIn: ['Bought'] }),
          free: label('This one is a gift from us', { size: [440, 30], fontSize: 22, shownIn: ['Free'] }),
        }).with({ size: [440, 30], flow: 'stack' }),
        coinsStates: states(['Coins', 'Hide'], {
          coins: amount('coin', 'coinsText', text('2,400,000', { size: [230, 50], fontSize: 42, color: 'gold' })),
        }),
        itemsHolder: bare(560, 120),
        collectBtn: button().with({ size: [220, 56], fontSize: 26 }),
      },
    ),
  },
});

/** It is as large as the icons of the other goods. */
export const purchaseItem = scene({
  path: 'Popups/PaymentPage/purchaseItem.object',
  size: [120, 112],
  nodes: {
    tile: picture('tile', { size: [120, 112], pin: 'center' }),
    iconStates: states(['DefaultIcon', 'NewIcon'], {
      defaultIcon: sprite({ of: 'credit card' }, { size: [74, 74], shownIn: ['DefaultIcon'] }),
      iconHolder: bare(74, 74),
    }).with({ size: [74, 74], pin: 'top', at: [0, 6], flow: 'stack' }),
    nameText: text('Bonus', { size: [114, 28], pin: 'bottom', at: [0, 2], fontSize: 21 }),
  },
});
