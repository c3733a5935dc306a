import {
  box,
  type NodeContract,
  picture,
  progress,
  row,
  scene,
  series,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { WalkingIconsNameConvention } from '../../framework/components/featureItems/walkingIcons';
import { walkingIcons } from '../../framework/components/featureItems/WalkingIcons.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';
import { freeClueIcon, rightIcon, walkingWild } from './Slot214Constants';

export const walkingWildNames = new WalkingIconsNameConvention('wild');
export const slot214Icons = featureIconsScene({ ids: [rightIcon, freeClueIcon] });

/** The meter of one side, beside the title. */
const meter = (side: number, of: string, x: number): [string, NodeContract] => [
  `progress_side_${side}`,
  timed(
    { default: 0, win: 1000 },
    {
      nodes: {
        [`plate ${side}`]: row(
          { look: 'pill', size: [168, 46], at: [0, 0], gap: 4, padding: 0 },
          {
            [`sign ${side}`]: thing(of, 36, { motion: 'shake', movesIn: ['win'] }),
            [`bar ${side}`]: progress({ id: 'bar', size: [66, 16], tint: 'gold' }),
            [`count ${side}`]: text('0/6', { id: 'count_txt', size: [48, 30], fontSize: 22 }),
          },
        ),
        [`stars ${side}`]: sparks({ size: [168, 46], at: [0, 0], shownIn: ['win'] }),
      },
    },
  ).with({ size: [168, 46], at: [x, 61], briefly: ['win'] }),
];

const glass = (key: string, x: number, shownIn: string[]) => ({
  [key]: thing('magnifying glass tilted left', 150, { at: [x, 120], shownIn, motion: 'float' }),
});
/** Two magnifying glasses come from both sides, and where they meet wilds appear. */
const holders = (id: string): [string, NodeContract] => [
  id,
  timed(
    { default: 0, move: 500, near: 400, collide: 900 },
    {
      nodes: {
        [`${id} shade`]: picture('tile', {
          size: reelsBox.size,
          at: [0, 0],
          tint: 'night',
          opacity: 0.5,
          shownIn: ['move', 'near', 'collide'],
        }),
        ...glass(`${id} left`, 30, ['move']),
        ...glass(`${id} right`, 570, ['move']),
        ...glass(`${id} nearer left`, 180, ['near']),
        ...glass(`${id} nearer right`, 420, ['near']),
        [`${id} burst`]: box(
          { size: reelsBox.size, at: [0, 0], shownIn: ['collide'] },
          {
            [`${id} rays`]: turningRays(700),
            [`${id} words`]: picture({ words: 'A CLUE!' }, { size: [460, 110], pin: 'center', motion: 'springIn' }),
          },
        ),
      },
    },
  ).with({ ...reelsBox, overlaps: true }),
];

export const slot214Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    icons1: overReels,
    anim_icons1: overReels,
    title: picture({ of: 'machine title' }, { size: [390, 60], at: [373, 60] }),
    ...Object.fromEntries([
      meter(0, 'footprints', 186),
      meter(1, 'violin', 782),
      holders('feature_holders'),
      holders('feature_holders_fs'),
    ]),
    ...walkingIcons(walkingWildNames, walkingWild),
    flights: series(
      'flight_{0}',
      3,
      states(['default', 'footprints', 'violin'], {
        steps: thing('footprints', 70, { at: [0, 0], shownIn: ['footprints'] }),
        music: thing('violin', 70, { at: [0, 0], shownIn: ['violin'] }),
      }).with({ size: [70, 70], at: [reelsBox.at[0], 150], overlaps: true }),
    ),
    ...infoTooltip('Collect six footprints or six violins. Each full set wins five free spins with extra wilds!', {
      about: 'detective',
    }),
  },
});
