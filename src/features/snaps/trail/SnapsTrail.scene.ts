import {
  box,
  button,
  clipped,
  column,
  holder,
  label,
  picture,
  row,
  scene,
  sound,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { widgetScene } from '../../common/sidebar/widgetScene';
import { gamePanelSize } from '../../common/sidePanel/panelLayout';

/** The window in which the trail is seen. */
const trail = { width: 108, height: 160 } as const;
/** The character stands at the foot of the trail, and what it reaches comes to stand above its head. */
const footing = 50;

const whole = { size: [trail.width, trail.height], at: [0, 0], look: 'none' } as const;
const ahead = { ...whole, size: [trail.width, trail.height - footing] } as const;
const digits = (words: string) => text(words, { size: [18, 18], fontSize: 14 });
const colon = () => label(':', { size: [4, 18], fontSize: 14 });

export const snapsPanel = scene({
  path: 'Raraz/SidePanel/snapsPanel.object',
  max: 2,
  size: gamePanelSize,
  nodes: {
    window: picture('window', { size: gamePanelSize, at: [0, 0] }),
    albumButton: button('Off', 'On')
      .with({ size: [40, 40], at: [6, 5], look: 'none', padding: 0, flow: 'stack' })
      .containing({
        paleAlbum: thing('framed picture', 38, { opacity: 0.4, shownIn: ['Off'] }),
        album: thing('framed picture', 38, { shownIn: ['On'] }),
        newPhotos: states(['Hide', 'Show'], {
          newPhotosText: text('1', { size: [20, 18], fontSize: 13 }),
        }).with({ look: 'badge', tint: 'stop', size: [22, 20], pin: 'topRight', at: [-4, -2], padding: 0 }),
      }),
    speedometer: timed(
      { Hidden: 0, Intro: 300 },
      {
        nodes: {
          gauge: box(
            { look: 'circle', tint: 'night', size: [38, 38], pin: 'center', flow: 'stack', shownIn: ['Intro'] },
            {
              speedIndication: timed(
                { Idle: 0, Walk: 200, Run: 200, Sprint: 200 },
                {
                  nodes: {
                    stopped: thing('person standing', 28, { pin: 'center', shownIn: ['Idle'] }),
                    slow: thing('turtle', 28, { pin: 'center', shownIn: ['Walk'] }),
                    fast: thing('rabbit', 28, { pin: 'center', shownIn: ['Run'] }),
                    fastest: thing('high voltage', 28, { pin: 'center', shownIn: ['Sprint'] }),
                  },
                },
              ).with({ size: [30, 30] }),
            },
          ),
        },
      },
    ).with({ size: [38, 38], at: [47, 6] }),
    infoButton: button().with({ label: 'i', look: 'circle', size: [28, 28], fontSize: 16, padding: 0, at: [87, 10] }),
    trailHolder: clipped(trail.width, trail.height)
      .with({ at: [6, 48] })
      .containing({
        segmentsHolder: holder(trail.width, trail.height).with(whole),
        specialMilestoneHolder: holder(trail.width, trail.height - footing).with(ahead),
        regularMilestoneHolder: holder(trail.width, trail.height - footing).with(ahead),
        characterHolder: holder(trail.width, trail.height).with(whole),
        chase: timed(
          { Empty: 0, Show: 300 },
          {
            nodes: {
              clock: row(
                { look: 'pill', size: [100, 22], gap: 0, padding: 0, pin: 'center', shownIn: ['Show'] },
                {
                  prints: thing('footprints', 18),
                  chaseHoursText: digits('00'),
                  hoursColon: colon(),
                  chaseMinutesText: digits('09'),
                  minutesColon: colon(),
                  chaseSecondsText: digits('59'),
                },
              ),
            },
          },
        ).with({ size: [100, 22], pin: 'top', at: [0, 2], overlaps: true }),
        characterTouchArea: button().with({
          look: 'none',
          label: '',
          size: [56, footing],
          padding: 0,
          pin: 'bottom',
          at: [0, 0],
          overlaps: true,
        }),
      }),
    sprintButton: button('Regular', 'Special')
      .with({ size: [108, 44], at: [6, 211], padding: 0, flow: 'row', gap: 2, tint: 'raised' })
      .containing({
        hurry: picture('tile', { tint: 'gold', size: [104, 38], pin: 'center', shownIn: ['Special'], motion: 'blink' }),
        sprintPace: states(['Idle', 'Moving'], {
          camera: thing('camera with flash', 26, { motion: 'float', movesIn: ['Moving'] }),
        }).with({ size: [26, 26] }),
        words: column(
          { gap: 0 },
          {
            sprint: label('Sprint', { fontSize: 17, size: [62, 20] }),
            boostersCount: text('x1', { fontSize: 14, size: [62, 16], color: 'gold' }),
          },
        ),
      }),
    closeBtn: button().with({
      size: [36, 36],
      at: [-30, -4],
      label: '×',
      look: 'circle',
      fontSize: 28,
      padding: 0,
      overlaps: true,
    }),
    timerTickSound: sound(),
    footprintsAppearSound: sound(),
  },
});

const person = (of: string, ...shownIn: string[]) => thing(of, 48, { pin: 'center', shownIn });

export const snapsCharacter = scene({
  path: 'Anim_Snaps/{DeziriRezuzo}Character/character.object',
  max: 2,
  size: [trail.width, trail.height],
  nodes: {
    character: timed(
      { Idle: 0, IdleBubbleChat: 0, Walk: 0, Run: 0, Sprint: 0, PickLeft: 500, PickRight: 500 },
      {
        nodes: {
          standing: person('person standing', 'Idle'),
          talking: person('person tipping hand', 'IdleBubbleChat'),
          walking: box(
            { size: [48, 48], pin: 'center', motion: 'float', shownIn: ['Walk', 'PickLeft', 'PickRight'] },
            { walker: thing('person walking', 48) },
          ),
          running: box(
            { size: [48, 48], pin: 'center', motion: ['float', 'pulse'], shownIn: ['Run'] },
            { runner: thing('person running', 48) },
          ),
          sprinting: box(
            { size: [48, 48], pin: 'center', motion: ['float', 'pulse'], shownIn: ['Sprint'] },
            { biker: thing('person biking', 48), sparks: sparks({ size: [70, 40], pin: 'center' }) },
          ),
        },
      },
    ).with({ size: [48, 48], pin: 'bottom', at: [0, 1] }),
    chat: timed(
      { Empty: 0, Show: 2600 },
      {
        nodes: {
          bubble: box(
            {
              look: 'dot',
              tint: 'white',
              size: [106, 50],
              padding: 0,
              pin: 'center',
              flow: 'stack',
              shownIn: ['Show'],
              overlaps: true,
            },
            {
              bubbleStates: states(['TextOnly', 'TextAndReward'], {
                said: row(
                  { gap: 0, pin: 'center' },
                  {
                    bubbleChatText: text('Spin, and I walk!', {
                      size: [98, 46],
                      fontSize: 13,
                      lines: 3,
                      color: 'night',
                      overlaps: true,
                    }),
                  },
                ),
                bubbleChatRewardHolder: bare(90, 26, { pin: 'top', at: [0, -26], shownIn: ['TextAndReward'] }),
              }).with({ size: [102, 48] }),
            },
          ),
        },
      },
    ).with({ size: [106, 50], pin: 'bottom', at: [0, footing], overlaps: true }),
  },
});

const sign = (x: number) =>
  button('Dis', 'Up').with({ size: [51, 44], padding: 0, label: '', tint: 'gold', flow: 'stack', at: [x, 2] });
const signText = () => text('Forest', { size: [47, 34], fontSize: 13, lines: 2 });

/** Two signs on a pole. Its foot is where the character comes to stand. */
export const snapsMilestone = scene({
  path: 'Raraz/SidePanel/milestone.object',
  max: 6,
  size: [trail.width, 90],
  nodes: {
    pole: picture('pill', { tint: { of: 'pole' }, size: [10, 78], pin: 'bottom' }),
    rewardHolder: bare(30, 30, { pin: 'bottom', at: [0, 8] }),
    leftBtn: sign(1).containing({ leftText: signText() }),
    rightBtn: sign(56).containing({ rightText: signText() }),
    handIndicator: states(['Hide', 'Show'], {
      finger: thing('backhand index pointing up', 30, { motion: 'float', pin: 'center', overlaps: true }),
    }).with({ size: [30, 30], at: [12, 40], overlaps: true }),
  },
});

const print = (of: string, x: number, y: number) => thing(of, 20, { at: [x, y] });

/** Footprints that lead to an animal. */
export const snapsFootprints = scene({
  path: 'Raraz/SidePanel/footprints.object',
  max: 4,
  size: [trail.width, 110],
  nodes: {
    footprints: timed(
      { Hidden: 0, Shown: 600 },
      {
        nodes: {
          prints: box(
            { size: [trail.width, 110], shownIn: ['Shown'] },
            {
              first: print('paw prints', 54, 88),
              second: print('paw prints', 36, 66),
              third: print('paw prints', 56, 46),
            },
          ),
          glow: picture('glow', { size: [70, 70], at: [19, -14], shownIn: ['Shown'], motion: 'pulse' }),
        },
      },
    ).with({ size: [trail.width, 110], at: [0, 0] }),
    animalHolder: bare(44, 44, { at: [32, 0], motion: 'float' }),
  },
});

export const snapsWidget = widgetScene('WidgetSidebar/Widgets/snaps.object', {
  jump: timed(
    { Rest: 0, Jump: 400 },
    {
      nodes: {
        glitter: sparks({ size: [70, 60], pin: 'center', shownIn: ['Jump'] }),
        widgetHolder: bare(50, 50, { pin: 'top' }),
        progressText: text('0/12', { size: [70, 20], fontSize: 15, pin: 'bottom' }),
      },
    },
  ).with({ size: [72, 70], briefly: ['Jump'] }),
});
