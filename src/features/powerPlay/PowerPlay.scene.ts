import {
  box,
  button,
  column,
  container,
  label,
  picture,
  row,
  scene,
  sparks,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { shining, thing } from '#engine/scene/pieces';
import { widgetScene } from '../common/sidebar/widgetScene';

export const spinButtonSize = { width: 152, height: 76 } as const;
const { width, height } = spinButtonSize;

/** It lies on the spin button, below its word. */
export const powerPlaySpinButton = scene({
  path: 'PowerPlay/SpinButton/button.object',
  size: [width, height],
  nodes: {
    liquid: sprite('tile', { size: [width, height], at: [0, 0], tint: 'gold', opacity: 0.85 }),
    percent: row(
      { look: 'pill', size: [64, 22], pin: 'bottom', at: [0, -6], padding: 0 },
      { percentText: text('0%', { size: [60, 20], fontSize: 14, color: 'gold' }) },
    ),
    prize: timed(
      { Hide: 0, Show: 1500 },
      {
        nodes: {
          glitter: sparks({ size: [200, 120], pin: 'center', shownIn: ['Show'] }),
          prizeText: text('+40,000', { look: 'pill', size: [150, 38], fontSize: 24, color: 'gold' }),
        },
      },
    ).with({ size: [150, 38], at: [1, -74], briefly: ['Show'], overlaps: true }),
    spinsLeft: container({ spinsLeftText: text('{0} left', { size: [88, 20], fontSize: 15 }) }).with({
      look: 'pill',
      size: [92, 24],
      at: [0, -24],
      flow: 'row',
      padding: 0,
    }),
  },
});

export const powerPlayBottomPanel = scene({
  path: 'PowerPlay/BottomPanel/animation.object',
  size: [width, height],
  nodes: {
    animation: timed(
      { Empty: 0, Idle: 0, Spin: 1200 },
      {
        nodes: {
          glow: picture('glow', { size: [230, 150], pin: 'center', tint: 'gold', shownIn: ['Idle', 'Spin'] }),
          storm: sparks({ size: [200, 110], pin: 'center', shownIn: ['Spin'] }),
        },
      },
    ).with({ size: [width, height], pin: 'center', briefly: ['Spin'], overlaps: true }),
  },
});

export const powerPlayWidget = widgetScene('WidgetSidebar/Widgets/powerPlay.object', {
  bolt: thing('high voltage', 46, { pin: 'top', at: [0, 6] }),
  offer: states(['Buy', 'Active'], {
    sells: label('Power', { size: [74, 20], fontSize: 15, shownIn: ['Buy'], pin: 'center' }),
    runs: label('ON', { size: [74, 20], fontSize: 16, color: 'gold', shownIn: ['Active'], pin: 'center' }),
  }).with({ size: [74, 20], pin: 'bottom', at: [0, 4] }),
});

export const powerPlayPage = scene({
  path: 'PowerPlay/PaymentPage/scene.object',
  root: 'popup',
  title: 'Power Play',
  nodes: {
    body: column(
      { gap: 14, size: [540, 'fit'] },
      {
        hero: shining('high voltage', 120),
        offerText: text('{0} power spins at a bet of {1}', { size: [520, 34], fontSize: 26, color: 'gold' }),
        how: row(
          { gap: 10 },
          {
            fill: box(
              { look: 'field', size: [250, 66], flow: 'row', gap: 6 },
              {
                drop: thing('droplet', 40),
                fillWords: label('Each spin fills your spin button', { size: [176, 44], fontSize: 16, lines: 2 }),
              },
            ),
            pay: box(
              { look: 'field', size: [250, 66], flow: 'row', gap: 6 },
              {
                coins: thing('money bag', 40),
                payWords: label('A full button pays twice the bet', { size: [176, 44], fontSize: 16, lines: 2 }),
              },
            ),
          },
        ),
        buyBtn: button('Up', 'Dis')
          .with({ size: [240, 62], tint: 'go', padding: 0 })
          .containing({ priceText: text('$1.99', { size: [220, 40], fontSize: 28, pin: 'center' }) }),
      },
    ),
    closeBtn: button(),
  },
});
