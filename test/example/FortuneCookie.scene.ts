import { box, button, column, holder, label, scene, text, timed } from '#engine/scene/contract';
import { amount, shining, thing } from '#engine/scene/pieces';

export const fortuneCookiePopup = scene({
  path: 'FortuneCookie/popup.object',
  root: 'popup',
  title: 'Fortune Cookie',
  nodes: {
    cookieStates: timed(
      { Whole: 0, Cracked: 400 },
      {
        nodes: {
          whole: column(
            { shownIn: ['Whole'], gap: 16 },
            {
              cookieHolder: holder(180, 180).with({ look: 'none', motion: 'float' }),
              jarText: text('Cookies: {0}. Spins to the next: {1}', { size: [420, 30] }),
              openBtn: button('Up', 'Dis'),
            },
          ),
          cracked: column(
            { shownIn: ['Cracked'], gap: 12 },
            {
              prizePicture: shining('money bag', 150),
              sayingText: text('Patience pays', { size: [420, 30] }),
              prize: amount('coin', 'coinsText', text('20,000', { size: [130, 44], fontSize: 36, color: 'gold' })),
              collectBtn: button(),
            },
          ),
        },
      },
    ).with({ size: [440, 330], flow: 'stack' }),
    closeBtn: button(),
  },
});

export const fortuneCookieButton = scene({
  path: 'FortuneCookie/button.object',
  size: [76, 68],
  nodes: {
    cookieBtn: button()
      .with({ look: 'none', size: [76, 68] })
      .containing({
        face: box(
          { size: [76, 68], flow: 'column', gap: 0 },
          { cookie: thing('fortune cookie', 46), name: label('Fortune', { fontSize: 14, size: [76, 18] }) },
        ),
      }),
  },
});
