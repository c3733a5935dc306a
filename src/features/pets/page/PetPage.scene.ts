import {
  box,
  button,
  column,
  holder,
  label,
  picture,
  progress,
  row,
  scene,
  sound,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { amount, thing } from '#engine/scene/pieces';

/** Where the pet lives, in the folder of its age. */
export const petLevelBackground = scene({
  path: '{WorldMapPetYetti}/Character{1}/background.object',
  size: [1136, 640],
  grows: 1,
  flow: 'stack',
  nodes: {
    // As wide as the widest screen.
    garden: picture({ of: 'pet garden' }, { size: [1400, 640], pin: 'top', overlaps: true }),
    sounds: states(['SoundOn', 'SoundOff'], { ambience: sound() }),
  },
});

/** The level with its time, at the top of the page. */
export const petTopPanel = scene({
  path: 'PetCommon/MainPage/topPanel.object',
  size: [1136, 62],
  grows: 1,
  flow: 'stack',
  nodes: {
    panelStates: timed(
      { Show: 200, Fade: 200 },
      {
        nodes: {
          bar: row(
            { look: 'bar', size: ['fill', 62], gap: 14, padding: [14, 0], align: 'left' },
            {
              level: row(
                { gap: 6 },
                { paw: thing('paw prints', 40), levelText: text('Level {0}', { size: [110, 34], fontSize: 26 }) },
              ),
              meter: box(
                { size: [250, 30], flow: 'stack' },
                {
                  progressBar: progress({ size: [250, 28], tint: 'gold' }),
                  progressText: text('{0} / {1}', { size: [240, 24], fontSize: 18 }),
                },
              ),
              next: thing('wrapped gift', 38),
              clock: box(
                { size: [150, 44], flow: 'stack' },
                {
                  highlight: states(['Off', 'On'], {
                    glow: picture('glow', { size: [230, 110], tint: 'gold', pin: 'center', motion: 'blink' }),
                    finger: thing('backhand index pointing up', 64, { pin: 'bottom', at: [0, -72], motion: 'float' }),
                  }).with({ size: [150, 44], overlaps: true }),
                  timer: states(['Hide', 'Show'], {
                    left: amount('alarm clock', 'timeText', text('6d 23h', { size: [110, 30], fontSize: 22 })),
                  }).with({ size: [150, 44] }),
                },
              ),
              end: picture('none', { size: [60, 1] }),
            },
          ),
        },
      },
    ).with({ size: ['fill', 62] }),
  },
});

const entry = (of: string, words: string) =>
  button()
    .with({ size: [150, 52], tint: 'raised', label: '' })
    .containing({
      face: row({ gap: 8 }, { icon: thing(of, 34), name: label(words, { size: [94, 30], fontSize: 20 }) }),
    });
const menuLine = picture('dot', { size: [26, 4] });
export const petMainMenu = scene({
  path: 'PetCommon/MainPage/menu.object',
  size: [150, 172],
  flow: 'stack',
  nodes: {
    menuStates: timed(
      { Closed: 150, Open: 150 },
      {
        nodes: {
          list: column(
            { size: [150, 112], gap: 6, pin: 'top', shownIn: ['Open'] },
            {
              mapStates: states(['Hide', 'Show'], { worldMapBtn: entry('world map', 'Valley') }).with({
                size: [150, 52],
              }),
              tutorialBtn: entry('open book', 'How to'),
            },
          ),
        },
      },
    ).with({ size: [150, 112], pin: 'top' }),
    menuBtn: button()
      .with({ size: [56, 52], pin: 'bottomLeft', label: '', padding: 0, flow: 'column', gap: 5 })
      .containing({ line1: menuLine, line2: menuLine, line3: menuLine }),
  },
});

const shopButton = button().with({ look: 'none', size: [112, 104] });
/** The way into the pet's store. */
export const petAccessory = scene({
  path: 'PetCommon/MainPage/accessory.object',
  size: [112, 104],
  flow: 'stack',
  nodes: {
    storeBtn: shopButton.containing({
      face: column(
        { gap: 0 },
        { iconHolder: holder(84, 80), name: label('Store', { look: 'pill', size: [104, 24], fontSize: 16 }) },
      ),
    }),
  },
});

export const petGamePassIndicator = scene({
  path: 'PetCommon/MainPage/gamePassIndicator.object',
  size: [116, 96],
  flow: 'stack',
  nodes: {
    visibleStates: states(['Show', 'Hide'], {
      passBtn: button()
        .with({ look: 'none', size: [112, 96] })
        .containing({
          face: column(
            { gap: 0 },
            {
              ticket: thing('ticket', 66),
              stateText: text('Pet Pass', { look: 'pill', size: [112, 26], fontSize: 16 }),
            },
          ),
        }),
    }).with({ size: [112, 96] }),
  },
});

/** The cave where balls open boxes. */
export const petPrizeNook = scene({
  path: 'PetPrizeNook/{Pet}/nook.object',
  size: [116, 116],
  flow: 'stack',
  nodes: {
    caveStates: states(['Show', 'Hide'], {
      glow: states(['On', 'Off'], {
        light: picture('glow', { size: [130, 130], tint: 'gold', pin: 'center', motion: 'blink', shownIn: ['On'] }),
      }).with({
        size: [116, 116],
        overlaps: true,
      }),
      caveBtn: button()
        .with({ look: 'none', size: [112, 112], at: [0, 0] })
        .containing({
          face: column(
            { gap: 0, look: 'panel', size: [110, 110], padding: 0, opacity: 0.85 },
            {
              prizes: row(
                { size: [112, 40], gap: 2 },
                {
                  grandPrizePlaceHolder: holder(40, 40),
                  coinsText: text('', { size: [68, 26], fontSize: 17, color: 'gold' }),
                },
              ),
              balls: row(
                { gap: 2 },
                { ball: thing('soccer ball', 36), balanceText: text('0', { size: [40, 30], fontSize: 24 }) },
              ),
              timeText: text('', { size: [110, 22], fontSize: 16 }),
            },
          ),
        }),
    }).with({ size: [116, 116], flow: 'stack' }),
  },
});
