import {
  box,
  button,
  column,
  container,
  label,
  picture,
  row,
  scene,
  series,
  sound,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import type { Drawn } from '#engine/scene/looks';
import type { Tint } from '#engine/scene/palette';
import { bare, thing } from '#engine/scene/pieces';
import { reelNodes } from '../../../common/reelGame/reelNodes';
import { arcadeWelcomeScene, bottomPanelScene, spinButtonNode } from '../Arcade.scene';
import { lineCount, reelCount } from './pickYourSpotsConfig';

const cell = [134, 118] as const;
const frame = [cell[0] * reelCount, cell[1] * lineCount] as const;
const sideWidth = 84;
/** A bright frame that leaves the icon in sight. */
function edge(tint: Tint, state: string) {
  const [width, height] = cell;
  const side = (size: [number, number], at: [number, number]) => picture('flat', { size, at, tint });
  return box(
    { size: cell, at: [0, 0], shownIn: [state] },
    {
      top: side([width, 5], [0, 0]),
      bottom: side([width, 5], [0, height - 5]),
      left: side([5, height], [0, 0]),
      right: side([5, height], [width - 5, 0]),
    },
  );
}

export const pickYourSpotsScreen = scene({
  path: 'PickYourSpots/Feature/scene.object',
  root: 'screen',
  flow: 'stack',
  nodes: {
    backdrop: picture('backdrop', { size: ['fill', 'fill'], at: [0, 0] }),
    light: picture('glow', { tint: { of: 'lagoon' }, size: [1200, 640], pin: 'center', opacity: 0.6 }),
    middle: column(
      { size: ['fill', 488], at: [0, 60], gap: 14 },
      {
        ruleText: text('Choose {0} more spots, or spin!', { size: [620, 36], fontSize: 26, color: 'gold' }),
        line: row(
          { gap: 4 },
          {
            character: timed(
              { Idle: 0, greeting: 1200, WIN: 1200 },
              {
                nodes: {
                  fox: thing('fox', sideWidth, { pin: 'center', motion: 'hop', movesIn: ['greeting', 'WIN'] }),
                  party: sparks({ size: [sideWidth, 160], pin: 'center', shownIn: ['WIN'] }),
                },
              },
            ).with({ size: [sideWidth, 160], look: 'none', briefly: ['WIN'] }),
            reels: box(
              { size: frame },
              {
                window: reelNodes(...frame),
                frameOfSpots: box(
                  { size: frame, at: [0, 0], gap: 0, columns: reelCount },
                  {
                    spotButtons: series(
                      'spot_{0}',
                      reelCount * lineCount,
                      button('Free', 'Picked', 'Won', 'Extra')
                        .with({ look: 'none', label: '', size: cell, flow: 'stack' })
                        .containing({
                          picked: edge('gold', 'Picked'),
                          extra: edge('accent', 'Extra'),
                          won: edge('gold', 'Won'),
                          rays: picture('rays', { size: cell, at: [0, 0], opacity: 0.7, shownIn: ['Won'] }),
                          glitter: sparks({ size: cell, at: [0, 0], shownIn: ['Won', 'Extra'] }),
                        }),
                    ),
                  },
                ),
                banner: timed(
                  { Hide: 150, Show: 900 },
                  {
                    nodes: {
                      plate: box(
                        { look: 'plate', size: [440, 96], pin: 'center', motion: 'springIn', shownIn: ['Show'] },
                        { bannerText: text('FREE RE-SPIN!', { size: [420, 60], fontSize: 42, color: 'gold' }) },
                      ),
                    },
                  },
                ).with({ size: frame, at: [0, 0], look: 'none', overlaps: true }),
              },
            ),
            spots: column(
              { size: [sideWidth, 160], gap: 4 },
              {
                target: thing('bullseye', 60),
                spotsText: text('{0} of 5', { size: [sideWidth, 26], fontSize: 20 }),
              },
            ),
          },
        ),
      },
    ),
    footerHolder: bare('fill', 92, { pin: 'bottom' }),
  },
});

const iconLooks = { size: [150, 132], at: [0, 0] } as const;
/** A cash icon carries what it pays at the player's bet. */
const cash = (of: string, id: number) =>
  container({
    [`thing${id}`]: thing(of, 82, { pin: 'top', at: [0, 6] }),
    [`price${id}`]: text('500', {
      id: 'price_txt',
      size: [140, 32],
      fontSize: 27,
      color: 'gold',
      pin: 'bottom',
      at: [0, 12],
    }),
  }).with(iconLooks);
const special = (look: Drawn) =>
  container({ face: picture(look, { size: [120, 120], pin: 'center' }) }).with(iconLooks);

export const pickYourSpotsIcons = scene({
  path: 'PickYourSpots/Feature/icons.object',
  flow: 'stack',
  nodes: {
    icon_1: cash('cherries', 1),
    icon_2: cash('lemon', 2),
    icon_3: cash('grapes', 3),
    icon_4: cash('watermelon', 4),
    icon_5: cash('bell', 5),
    icon_6: cash('gem stone', 6),
    icon_7: cash('crown', 7),
    icon_8: cash('money bag', 8),
    icon_9: cash('treasure chest', 9),
    icon_11: special({ words: 'x2' }),
    icon_12: special({ words: 'x3' }),
    icon_13: special({ words: 'x5' }),
    icon_14: special({ of: 'counterclockwise arrows button: RE-SPIN' }),
    icon_15: special({ of: 'bullseye: +1 SPOT' }),
  },
});

export const pickYourSpotsSounds = scene({
  path: 'PickYourSpots/Feature/sounds.object',
  nodes: {
    backgroundMusic: sound(),
    spotClick: sound(),
    spinClick: sound(),
    spotWon: sound(),
    respinFanfare: sound(),
    welcomeFanfare: sound(),
    smallWinFanfare: sound(),
    bigWinFanfare: sound(),
  },
});

export const pickYourSpotsPanel = bottomPanelScene(
  'PickYourSpots/Feature/bottomPanel.object',
  spinButtonNode('').containing({
    spinTextButton: states(['SPIN', 'STOP'], {
      spin: label('SPIN', { size: [160, 44], fontSize: 36, shownIn: ['SPIN'] }),
      luck: label('GOOD LUCK!', { size: [172, 44], fontSize: 26, shownIn: ['STOP'] }),
    }).with({ size: [172, 50], flow: 'stack', look: 'none' }),
  }),
);

export const pickYourSpotsWelcome = arcadeWelcomeScene('PickYourSpots', 'Pick Your Spots', [
  ['bullseye', 'Choose five spots on the frame, and spin.'],
  ['money bag', 'What stops behind your spots is yours.'],
  ['counterclockwise arrows button', 'Some icons multiply your win, add a spot, or bring a free re-spin.'],
]);
