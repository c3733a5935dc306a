import {
  box,
  button,
  column,
  label,
  picture,
  progress,
  row,
  scene,
  sparks,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

const size = [500, 56] as const;
const ground = picture('pill', { size, at: [0, 0] });
const track = [230, 56] as const;

/** The leaves of a round, with the prizes that they lead to and the time that is left. */
export const palaceLeavesProgressBar = scene({
  path: 'Palace/UiComponents/leavesProgressBar.object',
  size,
  flow: 'stack',
  nodes: {
    ground,
    leavesNode: timed(
      { Idle: 0, FlyIn: 350 },
      {
        events: { LeavesFlyedIn: 'FlyIn' },
        nodes: {
          leaf: thing('herb', 44, { at: [10, 4], motion: 'pulse', movesIn: ['FlyIn'] }),
          glitter: sparks({ size: [60, 56], at: [2, 0], shownIn: ['FlyIn'] }),
        },
      },
    ).with({ size: [60, 56], at: [0, 0], briefly: ['FlyIn'], look: 'none', overlaps: true }),
    balanceText: text('35/100', { size: [74, 26], at: [56, 15], fontSize: 18 }),
    barStates: timed(
      { Idle: 0, Completed: 600, Wipe: 350 },
      {
        nodes: {
          progressBar: progress({ size: [track[0], 14], at: [0, 36], tint: 'go' }),
          cheer: sparks({ size: track, at: [0, 0], shownIn: ['Completed'] }),
        },
      },
    ).with({ size: track, at: [134, 0], briefly: ['Completed'], look: 'none' }),
    checkPointHolder: bare(...track, { at: [134, 0], overlaps: true }),
    timerStates: timed(
      { Show: 250, Hide: 250 },
      {
        nodes: {
          time: row(
            { gap: 3, size: [104, 40], padding: 0 },
            {
              clock: thing('alarm clock', 24),
              layoutStates: states(['DaysHoursMinutes', 'HoursMinutes'], {
                left: row(
                  { gap: 0, size: [78, 24], padding: 0 },
                  {
                    inDays: row(
                      { gap: 0, size: [24, 24], padding: 0, shownIn: ['DaysHoursMinutes'] },
                      {
                        daysText: text('6', { size: [12, 22], fontSize: 15, align: 'right' }),
                        dayWord: label('d', { size: [12, 22], fontSize: 15 }),
                      },
                    ),
                    hoursText: text('23', { size: [22, 22], fontSize: 15, align: 'right' }),
                    colon: label(':', { size: [6, 22], fontSize: 15 }),
                    minutesText: text('59', { size: [22, 22], fontSize: 15, align: 'left' }),
                  },
                ),
              }).with({ size: [78, 24], look: 'none' }),
            },
          ),
        },
      },
    ).with({ size: [104, 40], at: [392, 8], look: 'none' }),
    boosterStates: timed(
      { Hide: 200, Show: 250 },
      {
        nodes: {
          boosterBtn: button('Up')
            .with({ size: [56, 56], look: 'none', label: '', padding: 0 })
            .containing({
              double: box(
                { look: 'badge', size: [32, 24], pin: 'bottomRight', at: [2, 2], motion: 'springIn' },
                { twice: label('x2', { fontSize: 15 }) },
              ),
            }),
        },
      },
    ).with({ size: [56, 56], at: [0, 0], look: 'none', overlaps: true }),
    tooltipHolder: bare(270, 64, { at: [0, 60], overlaps: true }),
  },
});

export const palaceLeavesMilestone = scene({
  path: 'Palace/UiComponents/leavesMilestone.object',
  max: 6,
  size: [64, 56],
  nodes: {
    wheelStates: timed(
      { Show: 0, Appear: 350, Out: 250 },
      {
        nodes: {
          prize: box(
            { size: [64, 56], at: [0, 0], motion: 'springIn', movesIn: ['Appear'] },
            {
              plate: picture('dot', { size: [50, 50], pin: 'center', tint: 'raised' }),
              iconHolder: bare(54, 48, { pin: 'center' }),
              milestoneStates: states(['Open', 'Completed'], {
                tick: thing('check mark button', 22, {
                  pin: 'topRight',
                  shownIn: ['Completed'],
                  motion: 'springIn',
                }),
              }).with({ size: [64, 56], at: [0, 0], look: 'none', overlaps: true }),
            },
          ),
        },
      },
    ).with({ size: [64, 56], at: [0, 0], look: 'none' }),
  },
});

export const palaceLeavesLoading = scene({
  path: 'Palace/UiComponents/leavesLoading.object',
  size,
  flow: 'stack',
  nodes: { ground, leaf: thing('herb', 40, { pin: 'center', motion: 'float' }) },
});

export const palaceLeavesError = scene({
  path: 'Palace/UiComponents/leavesError.object',
  size,
  flow: 'stack',
  nodes: {
    ground,
    content: row(
      { gap: 12, pin: 'center' },
      {
        leaf: thing('herb', 34, { opacity: 0.4 }),
        words: label('The leaves did not load.', { size: [230, 26], fontSize: 18 }),
        retryBtn: button('Up', 'Dis').with({ size: [130, 44], label: 'Try again', fontSize: 18 }),
      },
    ),
  },
});

export const palaceLeavesLocked = scene({
  path: 'Palace/UiComponents/leavesLocked.object',
  size,
  flow: 'stack',
  nodes: {
    ground,
    leaves: row(
      { gap: 20, pin: 'center' },
      { one: thing('herb', 34, { opacity: 0.4 }), two: thing('herb', 34, { opacity: 0.4 }) },
    ),
    lockStates: timed(
      { Idle: 0, Shake: 400 },
      {
        nodes: {
          lockBtn: button('Up')
            .with({ size: [500, 56], look: 'none', label: '', padding: 0 })
            .containing({ padlock: thing('locked', 44, { pin: 'center', motion: 'shake', movesIn: ['Shake'] }) }),
        },
      },
    ).with({ size, at: [0, 0], briefly: ['Shake'], look: 'none' }),
    tooltipHolder: bare(300, 64, { pin: 'top', at: [0, 60], overlaps: true }),
  },
});

const tooltip = (name: string, width: number, first: string, second: string) =>
  scene({
    path: `Palace/UiComponents/${name}.object`,
    size: [width, 64],
    nodes: {
      tooltipStates: timed(
        { Hide: 150, Show: 150 },
        {
          nodes: {
            bubble: column(
              { look: 'plate', size: [width, 64], gap: 0, padding: 2 },
              {
                pointer: sprite('none', { size: [1, 1] }),
                first: label(first, { size: [width - 20, 26], fontSize: 19, color: 'gold' }),
                second: label(second, { size: [width - 20, 24], fontSize: 16 }),
              },
            ),
          },
        },
      ).with({ size: [width, 64], look: 'none' }),
    },
  });
export const palaceLockedTooltip = tooltip(
  'leavesLockedTooltip',
  300,
  'The leaves are resting.',
  'They will be back soon!',
);
export const palaceDoubleLeavesTooltip = tooltip(
  'doubleLeavesTooltip',
  270,
  'Double leaves!',
  'Each item brings twice as many.',
);
export const palaceDoubleStarsTooltip = tooltip(
  'doubleStarsTooltip',
  270,
  'Double stars!',
  'Each spin brings twice as many.',
);
