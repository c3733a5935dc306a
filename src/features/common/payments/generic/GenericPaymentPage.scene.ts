import { box, button, column, scene, text } from '#engine/scene/contract';
import { bare, shining } from '#engine/scene/pieces';

const page = (path: string, title: string, about: string) =>
  scene({
    path,
    root: 'popup',
    title,
    nodes: {
      content: column(
        { gap: 12 },
        {
          prize: shining(about, 140),
          goodsText: text('750,000 coins', { size: [440, 48], fontSize: 36, color: 'gold' }),
          extras: box(
            { size: [360, 70] },
            {
              benefitsHolder: bare(360, 70, { pin: 'center' }),
              badgesHolder: bare(60, 60, { pin: 'center', at: [90, 0] }),
            },
          ),
          buyBtn: button()
            .with({ tint: 'go', label: '', size: [220, 56] })
            .containing({ priceText: text('$2.99', { size: [190, 34], fontSize: 28, color: 'text' }) }),
        },
      ),
      closeBtn: button(),
    },
  });

export const genericPaymentPage = page('Popups/PaymentPage/genericPage.object', 'Special Offer', 'money bag');
export const xpMultiplierPage = page('Popups/PaymentPage/xpMultiplierPage.object', 'XP Booster', 'rocket');
