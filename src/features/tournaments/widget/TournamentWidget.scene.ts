import { button, column, row, scene, states, text } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { toasterSize, widgetScene } from '../../common/sidebar/widgetScene';

export const tournamentWidget = widgetScene('WidgetSidebar/Widgets/tournaments.object', {
  widgetHolder: bare(80, 78, { pin: 'center' }),
});

const { width, height } = toasterSize;
const news = { Threshold: 'bullseye', Active: 'trophy', Finished: 'hourglass done' } as const;

/** The card beside the widget. */
export const tournamentToaster = scene({
  path: 'Tournaments/TournamentsWidgetPopup/toaster.object',
  size: [width, height],
  nodes: {
    card: column(
      { look: 'window', size: [width, 206], gap: 4, padding: 8, pin: 'top' },
      {
        phaseStates: states(['Threshold', 'Active', 'Finished'], {
          threshold: thing(news.Threshold, 68, { pin: 'center', shownIn: ['Threshold'] }),
          active: thing(news.Active, 68, { pin: 'center', shownIn: ['Active'] }),
          finished: thing(news.Finished, 68, { pin: 'center', shownIn: ['Finished'] }),
        }).with({ size: [72, 68] }),
        titleText: text('Tournament', { size: [238, 26], fontSize: 21, color: 'gold' }),
        messageText: text('Score 100 points to reach the leaderboard', { size: [238, 42], fontSize: 16, lines: 2 }),
        choices: row(
          { gap: 8 },
          {
            howToBtn: button().with({ label: 'How?', size: [92, 44], fontSize: 19, tint: 'raised', padding: 0 }),
            openBtn: button().with({ label: 'Show', size: [132, 44], fontSize: 20, tint: 'go', padding: 0 }),
          },
        ),
      },
    ),
  },
});
