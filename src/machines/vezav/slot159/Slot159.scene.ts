import {
  container,
  holder,
  type NodeContract,
  picture,
  scene,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { outline } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { floorCount, Slot159Constants, type TowerDescription, towerDescriptions } from './Slot159Constants';

const { NOT_LANDED_ICONS } = Slot159Constants;

export const slot159Icons = featureIconsScene({ empty: NOT_LANDED_ICONS });

const cell = [150, 116] as const;
/** The reels are a strip of three cells below the towers. */
const strip = { size: [3 * cell[0], cell[1]], at: [343, 404] } as const;
const floor = [138, 42] as const;

const prize = (tower: number, index: number): [string, NodeContract] => [
  `prize ${index} of ${tower}`,
  timed(
    { default: 0, current: 200, anim: 900 },
    {
      nodes: {
        [`wall ${index} of ${tower}`]: picture('tile', { size: floor, at: [0, 0], tint: 'panel', opacity: 0.85 }),
        [`lit ${index} of ${tower}`]: picture('tile', {
          size: floor,
          at: [0, 0],
          tint: index === floorCount - 1 ? 'stop' : 'gold',
          shownIn: ['current', 'anim'],
          motion: 'pulse',
          movesIn: ['anim'],
        }),
        [`amount ${index} of ${tower}`]: text('25,000', { id: 'txt', size: [128, 30], at: [5, 6], fontSize: 23 }),
        [`stars ${index} of ${tower}`]: sparks({ size: floor, at: [0, 0], shownIn: ['anim'] }),
      },
    },
  ).with({ id: `floor_${index}`, size: floor, at: [6, 44 * (floorCount - 1 - index)], briefly: ['anim'] }),
];

const tower = ({ id, icon }: TowerDescription): [string, NodeContract] => [
  `tower_${id}`,
  container({
    ...Object.fromEntries(Array.from({ length: floorCount }, (_, index) => prize(id, index))),
    [`sign of ${id}`]: picture({ of: `machine symbol ${icon}` }, { size: [60, 50], at: [45, 220] }),
  }).with({ size: [150, 272], at: [150 * id, 0] }),
];

export const slot159Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    reelBacks: picture('tile', { ...strip, tint: 'night' }),
    lines: holder(...strip.size).with(strip),
    icons0: holder(...strip.size).with(strip),
    anim_icons0: holder(...strip.size).with(strip),
    towers: states(['default'], Object.fromEntries(towerDescriptions.map(tower))).with({
      size: [reelsBox.size[0], 272],
      at: [reelsBox.at[0], reelsBox.at[1] + 2],
    }),
    mark: outline([cell[0] + 8, cell[1] + 4], 'gold', { at: [strip.at[0] + cell[0] - 4, strip.at[1] - 2] }),
    ...infoTooltip('The icon in the middle lifts its tower by one floor, and pays what stands there!', {
      buttonStates: ['up', 'dis'],
      about: 'castle',
    }),
  },
});
