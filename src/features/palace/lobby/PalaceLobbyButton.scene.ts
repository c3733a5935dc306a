import { box, button, label, row, scene, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const size = [76, 62] as const;
const foot = { size: [76, 16], pin: 'bottom' } as const;

/** The palace's button in the dock of the lobby. A sign beside its name says what waits inside. */
export const palaceLobbyButton = scene({
  path: 'Palace/LobbyButton/button.object',
  size,
  nodes: {
    palaceBtn: button().with({ look: 'none', label: '', size, padding: 0 }),
    castle: thing('castle', 42, { pin: 'top' }),
    buttonStates: states(['View', 'Build', 'Collect'], {
      name: label('Palace', { ...foot, fontSize: 12 }),
      coins: thing('coin', 24, { at: [48, 20], shownIn: ['Collect'], motion: 'pulse' }),
      hammer: thing('hammer', 24, { at: [4, 20], shownIn: ['Build'] }),
    }).with({ size, at: [0, 0], look: 'none' }),
    indicator: timed(
      { Hide: 0, Show: 200 },
      {
        nodes: {
          badge: box({ look: 'badge', size: [24, 24] }, { countText: text('3', { size: [22, 18], fontSize: 14 }) }),
        },
      },
    ).with({ size: [24, 24], at: [50, 0], look: 'none', overlaps: true }),
    timerStates: states(['Hide', 'HoursMinutesSeconds'], {
      time: row(
        { look: 'pill', size: [76, 18], gap: 0, padding: 0 },
        {
          hoursText: text('23', { size: [26, 16], fontSize: 12, align: 'right' }),
          first: label(':', { size: [4, 16], fontSize: 12 }),
          minutesText: text('59', { size: [17, 16], fontSize: 12 }),
          second: label(':', { size: [4, 16], fontSize: 12 }),
          secondsText: text('59', { size: [17, 16], fontSize: 12 }),
        },
      ),
    }).with({ size: [76, 18], at: [0, -14], look: 'none', overlaps: true }),
  },
});
