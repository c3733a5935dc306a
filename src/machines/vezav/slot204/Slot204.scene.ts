import { picture, row, scene } from '#engine/scene/contract';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { freeSpinsStart, shadeIcon } from '../common/reSpins/RowReSpins.scene';
import { slot204Icons } from './icons';

export const slot204IconsScene = scene({ path: 'slot/icons.object', nodes: shadeIcon(slot204Icons.shade) });

export const slot204Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    free_spins_start: freeSpinsStart('CLIMB UP!'),
    ...infoTooltip('Five coins stay for one more try. The sixth starts the re-spins!', {
      about: 'coin',
      denomination: 'Mega pot: bet at least',
    }),
  },
});

const counts = [1, 2, 3, 4, 5] as const;
const states = Object.fromEntries(counts.map((count) => [`win_${count}`, 260])) as Record<
  `win_${1 | 2 | 3 | 4 | 5}`,
  number
>;
const size = [150, 132] as const;

/** Counts the coins that stay. */
export const respinIconScene = scene({
  path: 'slot/respin/scene.object',
  max: 5,
  size,
  root: 'control',
  flow: 'stack',
  states: { default: 0, ...states },
  nodes: Object.fromEntries(
    counts.map((count) => [
      `badge ${count}`,
      row(
        {
          look: 'circle',
          size: [44, 44],
          at: [98, 4],
          tint: 'stop',
          shownIn: [`win_${count}`],
          motion: 'springIn',
          padding: 0,
        },
        { [`count ${count}`]: picture({ words: String(count) }, { size: [34, 34] }) },
      ),
    ]),
  ),
});
