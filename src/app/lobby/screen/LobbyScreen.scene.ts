import {
  box,
  button,
  holder,
  layout,
  picture,
  scene,
  series,
  sound,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { dock, icon, sideWidth, strip } from '../lobbyLayout';

const side = (width: number) => holder(width, icon.tallHeight).with({ at: [0, strip.top + strip.iconsTop] });
const glow = (tint: 'gold' | 'stop', room: string) =>
  picture('glow', { tint, opacity: 0.5, size: ['fill', 'fill'], shownIn: [room] });
const whole = { size: ['fill', 'fill'], at: [0, 0], flow: 'stack' } as const;

export const lobbyScreen = scene({
  path: 'Lobby/Main/scene.object',
  root: 'screen',
  look: 'backdrop',
  states: { Default: 0, PalaceIcon: 0 },
  nodes: {
    roomStates: states(['Lobby', 'Golden', 'HighLimitRoom'], {
      golden: glow('gold', 'Golden'),
      highLimit: glow('stop', 'HighLimitRoom'),
    }).with(whole),
    pagesSound: sound(),
    backgroundHolder: holder('fill', 'fill').with({ at: [0, 0] }),
    mcaHolder: side(sideWidth.marketingArea),
    tallIconHolder: side(sideWidth.tallIcon),
    content: states(['Default', 'DefaultFace', 'PalaceIcon', 'FaceWithPalace'], {
      roomContentHolder: holder(1, strip.height).with({ at: [0, strip.top] }),
    }).with(whole),
    sidePanelHolder: layout({
      flow: 'column',
      size: [sideWidth.panel, strip.iconsTop + icon.tallHeight],
      at: [0, strip.top],
    }),
    paginatorHolder: holder(460, 44).with({ pin: 'bottom', at: [0, 89] }),
    dockHolder: holder(1, dock.height).with({ pin: 'bottom', at: [0, 79] }),
    foot: box({ look: 'bar', size: ['fill', 76], pin: 'bottom' }, { bottomPanelHolder: holder(1, 76) }),
  },
});

const arrow = (shape: 'arrowLeft' | 'arrowRight', count: 1 | 2) =>
  button('Up', 'Dis')
    .with({ look: 'tile', size: [44, 44], flow: 'row', gap: -9 })
    .containing({
      sign: picture(shape, { size: [18, 18] }),
      ...(count > 1 && { secondSign: picture(shape, { size: [18, 18] }) }),
    });

export const paginator = scene({
  path: 'Lobby/Main/paginator.object',
  size: [460, 44],
  nodes: {
    backArrows: holder(96, 44)
      .with({ at: [0, 0], flow: 'row' })
      .containing({ firstBtn: arrow('arrowLeft', 2), previousBtn: arrow('arrowLeft', 1) }),
    dots: holder(252, 44)
      .with({ at: [104, 0], flow: 'row', gap: 0 })
      .containing({
        pageBtns: series(
          'page_{0}',
          7,
          button()
            .with({ look: 'none', size: [36, 44] })
            .containing({ dot: picture('dot', { opacity: 0.3 }) }),
        ),
        mark: timed(
          { Default: 0, LeftToRight: 120, RightToLeft: 120 },
          { nodes: { pill: picture('dot', { tint: 'gold', size: [26, 10] }) } },
        ).with({ at: [0, 0], size: [36, 44], on: { LeftToRight: 'LEFT_TO_RIGHT', RightToLeft: 'RIGHT_TO_LEFT' } }),
      }),
    forwardArrows: holder(96, 44)
      .with({ at: [364, 0], flow: 'row' })
      .containing({ nextBtn: arrow('arrowRight', 1), lastBtn: arrow('arrowRight', 2) }),
  },
});

export const roomButton = scene({
  path: 'Lobby/Main/roomButton.object',
  max: 3,
  size: [62, dock.height],
  nodes: {
    roomBtn: button('Other', 'Current', 'Locked')
      .with({ look: 'none', size: [62, dock.height], flow: 'column', gap: 0 })
      .containing({
        tiles: box(
          { size: [42, 42] },
          {
            lit: picture('glow', { size: [84, 64], pin: 'center', shownIn: ['Current'] }),
            emblem: sprite({ of: ['slot machine', 'crown', 'gem stone'] }, { size: [42, 42], pin: 'center' }),
            lock: picture({ of: 'locked' }, { size: [22, 22], pin: 'bottomRight', at: [-6, 0], shownIn: ['Locked'] }),
          },
        ),
        name: text('Lobby', { size: [62, 16], fontSize: 12 }),
      }),
    tooltip: timed(
      { Hide: 0, Show: 200 },
      {
        nodes: {
          tooltipText: text('Unlocks at\nlevel {0}', { look: 'field', size: [116, 64], fontSize: 15, color: 'gold' }),
        },
      },
    ).with({ pin: 'center' }),
  },
});
