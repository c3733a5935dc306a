import { timeTexts } from '#app/ui/countdown/timeTexts';
import { DAY } from '#core/dates';
import type { ControlNode } from '#engine/nodes/ControlNode';
import type { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { label, row, states, text } from '#engine/scene/contract';
import { fromTop } from './gamePanelScene';

const unit = (state: string) => ({ fontSize: 14, size: [22, 16], shownIn: [state] }) as const;
const colon = label(':', { fontSize: 14, size: [6, 16], shownIn: ['Hours'] });

/** For a game's panel: the time until the game ends, `{ timer: panelTimer }`. */
export const panelTimer = states(['Hours', 'Days'], {
  plate: row({ look: 'pill', tint: 'black', size: [96, 18], pin: 'center' }, {}),
  clock: row(
    { size: [92, 18], padding: 0, gap: 0, pin: 'center', shownIn: ['Hours'] },
    {
      txtHours: text('00', unit('Hours')),
      firstColon: colon,
      txtMinutes: text('00', unit('Hours')),
      secondColon: colon,
      txtSeconds: text('00', unit('Hours')),
    },
  ),
  txtDays: text('3 DAYS', { fontSize: 14, size: [92, 16], pin: 'center', shownIn: ['Days'] }),
}).with({ size: [96, 18], ...fromTop(82) });

interface TimerNodes {
  readonly timer: ControlNode<'Hours' | 'Days'>;
  readonly txtDays: TextRendererNode;
  readonly txtHours: TextRendererNode;
  readonly txtMinutes: TextRendererNode;
  readonly txtSeconds: TextRendererNode;
}
const timeFormat = {
  daysFrom: DAY,
  daysRound: 'up',
  daysText: (days: number) => `${days} ${days > 1 ? 'DAYS' : 'DAY'}`,
  zeroAsDays: true,
} as const;

/** A time below 0 changes nothing. */
export function showPanelTime({ timer, ...nodes }: TimerNodes, millisecondsLeft: number) {
  if (millisecondsLeft < 0) return;
  const { showsDays, days, hours, minutes, seconds } = timeTexts(millisecondsLeft, timeFormat);
  timer.postStateMachineEvent(showsDays ? 'Days' : 'Hours');
  nodes.txtDays.text = days;
  nodes.txtHours.text = hours;
  nodes.txtMinutes.text = minutes;
  nodes.txtSeconds.text = seconds;
}
