import { button, column, holder, label, progress, scene, sparks, states, text, timed } from '#engine/scene/contract';
import { bare } from '#engine/scene/pieces';
import { toasterSize, widgetScene } from '../widgetScene';

export const gamesWidget = widgetScene(
  'WidgetSidebar/Widgets/games.object',
  {
    gameStates: states(['Available', 'Play'], {
      progressBarContainer: holder(70, 18).with({ pin: 'bottom', at: [0, 7], shownIn: ['Available'] }),
      playWords: label('GO!', {
        fontSize: 18,
        color: 'gold',
        size: [70, 22],
        pin: 'bottom',
        at: [0, 6],
        shownIn: ['Play'],
        motion: 'pulse',
      }),
    }).with({ size: [80, 78], pin: 'center' }),
    reaction: timed(
      { Rest: 0, Big: 400, Small: 300 },
      {
        nodes: {
          profileHolder: bare(48, 48, { pin: 'center', motion: 'pulse', movesIn: ['Big'] }),
          stars: sparks({ size: [70, 50], pin: 'center', shownIn: ['Big', 'Small'] }),
        },
      },
    ).with({ size: [48, 48], pin: 'top', at: [0, 4], briefly: ['Big', 'Small'] }),
    specialPrizesContainer: holder(44, 44).with({ pin: 'topLeft', at: [-6, -4], overlaps: true }),
  },
  10,
);

export const widgetProgressBar = scene({
  path: 'WidgetSidebar/Widgets/progressBar.object',
  max: 10,
  size: [70, 18],
  nodes: {
    barStates: states(['Hide', 'Show'], {
      bar: progress({ size: [70, 18], tint: 'gold', pin: 'center' }),
      countText: text('{0}/{1}', { fontSize: 13, size: [66, 16], pin: 'center' }),
    }).with({ size: [70, 18] }),
  },
});

export const progressWidgetToaster = scene({
  path: 'WidgetSidebar/Toasters/games.object',
  max: 10,
  size: [toasterSize.width, 200],
  nodes: {
    card: column(
      { look: 'window', size: [toasterSize.width, 200], gap: 6, padding: 10 },
      {
        logoHolder: bare(72, 72),
        labelText: text('Spin to fill the bar', { fontSize: 18, size: [230, 44], lines: 2 }),
        playBtn: button('Up', 'Dis')
          .with({ size: [160, 48], tint: 'go', flow: 'row', padding: 0 })
          .containing({
            buttonImageHolder: bare(30, 30),
            playLabel: label('Play', { fontSize: 24, size: [64, 30] }),
          }),
      },
    ),
  },
});
