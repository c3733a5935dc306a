import { button, column, label, layout, picture, row, scene, scroll, states, text } from '#engine/scene/contract';
import { amount, bare, heading, thing } from '#engine/scene/pieces';

const small = (words: string, width: number) =>
  button().with({ label: words, tint: 'raised', size: [width, 38], fontSize: 16 });

export const newStoreMain = scene({
  path: 'NewStore/MainScene/sceneMain.object',
  root: 'popup',
  title: '',
  size: [830, 592],
  at: [0, 21],
  nodes: {
    dimming: picture('dim', { size: [1400, 700], pin: 'center', at: [0, -21] }),
    frame: picture('window', { size: [830, 592], pin: 'center' }),
    mainLine: layout({ flow: 'column', gap: 2, look: 'none', padding: 0, size: [776, 482], pin: 'top', at: [0, 58] }),
    upperDecorHolder: bare(40, 40, { pin: 'topLeft', at: [-14, -16] }),
    lowerDecorHolder: bare(40, 40, { pin: 'bottomRight', at: [-12, 4] }),
    heading: heading('Coin Store', 360),
    boostHolder: bare(200, 44, { pin: 'topLeft', at: [30, 10] }),
    stampHolder: bare(140, 44, { pin: 'topRight', at: [76, 10] }),
    foot: row(
      { pin: 'bottom', at: [0, 9], size: [770, 40], gap: 8 },
      {
        qlmHolder: bare(110, 38),
        upgradeStates: states(['Hide', 'Default', 'Elite', 'Vip'], {
          upgradeBtn: small('', 130).containing({
            upgradeText: text('Explore Elite', { size: [120, 22], fontSize: 16 }),
          }),
        }).with({ size: [130, 38] }),
        couponHolder: bare(330, 40),
        securePaymentHolder: bare(24, 24),
        secure: label('Secure payment', { size: [126, 24], fontSize: 15, color: 'quiet' }),
      },
    ),
    closeBtn: button(),
    closeImageHolder: bare(44, 44, { pin: 'topRight', at: [14, 14] }),
    tooltipStates: states(['Hide', 'Show'], {
      shade: picture('dim', { size: [1400, 700], pin: 'center', at: [0, -21] }),
      tooltipArea: button().with({ look: 'none', label: '', size: [830, 592] }),
    }).with({ pin: 'center', size: [830, 592], flow: 'stack' }),
    qlmTooltipHolder: bare(300, 130, { pin: 'bottomLeft', at: [30, 56] }),
    stampTooltipHolder: bare(830, 592, { pin: 'center' }),
  },
});

export const newStoreOptions = scene({
  path: 'NewStore/MainScene/options.object',
  root: 'layoutElement',
  size: [776, 428],
  nodes: {
    list: scroll({ size: [776, 428], look: 'none', pin: 'topLeft' }),
    moreStates: states(['Hide', 'Show'], {
      moreBtn: button().with({ look: { of: 'down arrow' }, label: '', size: [36, 36], motion: 'float' }),
    }).with({ pin: 'bottomRight', at: [-22, 20] }),
  },
});

export const newStoreStampIndicator = scene({
  path: 'NewStore/MainScene/stampIndicator.object',
  size: [140, 44],
  nodes: {
    stampBtn: button()
      .with({ tint: 'raised', label: '', size: [140, 44] })
      .containing({
        line: row({ gap: 4 }, { card: thing('postbox', 30), name: label('Stamps', { size: [74, 24] }) }),
      }),
  },
});

export const newStoreQlmIndicator = scene({
  path: 'NewStore/MainScene/qlmIndicator.object',
  size: [110, 38],
  nodes: { qlmBtn: small('Loyalty', 110) },
});

export const newStoreTierTooltip = scene({
  path: 'NewStore/MainScene/tierTooltip.object',
  size: [300, 130],
  nodes: {
    card: column(
      { look: 'window', size: [300, 130], gap: 6 },
      {
        about: label('Your loyalty status', { size: [260, 24] }),
        status: amount('crown', 'statusText', text('Gold', { size: [170, 32], fontSize: 26, color: 'gold' })),
        bonusText: text('Up to {0} points for a package', { size: [270, 22], fontSize: 16 }),
      },
    ),
  },
});
