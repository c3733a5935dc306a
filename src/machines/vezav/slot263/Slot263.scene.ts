import {
  box,
  container,
  holder,
  type NodeContract,
  picture,
  scene,
  sound,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { spinsWonPopup, winPopup } from '../../framework/components/popups/Features.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { greatestSphere, jackpotNames, sectors } from './Slot263Config';

export const slot263Icons = scene({ ...featureIconsScene(), path: 'slot/icons/icons.object' });

/** The reels leave room for the wheel, which stands beside them in the frame. */
const reels = { size: [530, reelsBox.size[1]], at: reelsBox.at } as const;
const side = 204;
const wheelAt = [reels.at[0] + reels.size[0] + 8, reels.at[1] + 2] as const;
const textSize = [64, 26] as const;

const sector = (index: number): [string, NodeContract] => {
  const turn = (2 * Math.PI * index) / sectors.length;
  const at = [
    side * (0.5 - 0.31 * Math.sin(turn)) - textSize[0] / 2,
    side * (0.5 - 0.31 * Math.cos(turn)) - textSize[1] / 2,
  ] as const;
  return [
    `item_${index}`,
    container({ [`txt ${index}`]: text('1,000', { id: 'txt', size: textSize, at: [0, 0], fontSize: 18 }) }).with({
      size: textSize,
      at,
    }),
  ];
};

const potSize = [side, 46] as const;
const pot = (name: string, id: number): [string, NodeContract] => [
  `jackpot_item_${id}`,
  timed(
    { default: 0, anim: 1800 },
    {
      nodes: {
        [`plate of ${name}`]: picture('tile', { size: potSize, at: [0, 0], tint: 'raised' }),
        [`lit ${name}`]: picture('tile', {
          size: potSize,
          at: [0, 0],
          tint: 'gold',
          shownIn: ['anim'],
          motion: 'blink',
        }),
        [`name of ${name}`]: picture({ words: name.toUpperCase() }, { size: [76, 30], at: [6, 8] }),
        [`amount of ${name}`]: text('25,000', {
          id: 'jp_txt',
          size: [110, 32],
          at: [88, 7],
          fontSize: 25,
          color: 'gold',
        }),
        [`stars of ${name}`]: sparks({ size: potSize, at: [0, 0], shownIn: ['anim'] }),
      },
    },
  ).with({
    size: potSize,
    at: [wheelAt[0], wheelAt[1] + side + 14 + 52 * (jackpotNames.length - 1 - id)],
    briefly: ['anim'],
  }),
];

const spheres = Array.from({ length: greatestSphere + 1 }, (_, count) => `sphere_${count}`);

export const slot263Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    reelBacks: picture({ of: 'machine reels' }, reels),
    lines: holder(...reels.size).with(reels),
    icons0: holder(...reels.size).with(reels),
    anim_icons0: holder(...reels.size).with(reels),
    wheel: timed(
      { idle: 0, turning: 0, win: 1000 },
      {
        nodes: {
          light: picture('glow', {
            size: [side + 90, side + 90],
            pin: 'center',
            tint: 'gold',
            shownIn: ['turning', 'win'],
          }),
          disc: container({
            wedges: picture({ of: `machine wheel ${sectors.length}` }, { size: [side, side], at: [0, 0] }),
            ...Object.fromEntries(sectors.map((_, index) => sector(index))),
          }).with({ size: [side, side], at: [0, 0] }),
          hub: thing('glowing star', 46, { pin: 'center' }),
          pointer: thing('red triangle pointed down', 38, { pin: 'top', at: [0, -12] }),
          stars: sparks({ size: [side, side], pin: 'center', shownIn: ['win'] }),
        },
      },
    ).with({ size: [side, side], at: wheelAt, overlaps: true }),
    ...Object.fromEntries(jackpotNames.map(pot)),
    sector_sound: states(['default', 'play'], { tick: sound() }),
    wild_sphere: states(['none', ...spheres], {
      board: box(
        { look: 'window', size: [108, 150], at: [0, 0], shownIn: spheres },
        Object.fromEntries(
          spheres.slice(1).map((_, index) => [
            `sphere ${index}`,
            box(
              {
                size: [44, 44],
                at: [8 + 48 * (index % 2), 12 + 60 * Math.floor(index / 2)],
                look: 'circle',
                tint: 'night',
              },
              {
                [`wild ${index}`]: thing('crystal ball', 44, {
                  at: [0, 0],
                  shownIn: spheres.slice(index + 1),
                  motion: 'springIn',
                }),
              },
            ),
          ]),
        ),
      ),
    }).with({ size: [108, 150], at: [962, 190] }),
  },
});

export const wheelWinScene = winPopup('slot/popups/wheel_win/scene.object', 'YOU WIN');
export const startFeatureScene = spinsWonPopup('slot/popups/start_feature/scene.object', 'FREE SPINS', 'spins won', [
  'mode_0',
  'mode_1',
]);
