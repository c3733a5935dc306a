import { picture, scene, sparks, states, text, timed } from '#engine/scene/contract';
import { outline, turningRays } from '#engine/scene/pieces';
import { CELL_SIZE } from '../../../framework/reels/engine/ReelsConfig';

const size = [CELL_SIZE.x, CELL_SIZE.y] as const;
const shown = ['default', 'stick', 'additional_win', 'anim', 'disappear'];

/** For a machine's own scenes: what lies over an icon that stays, with its price. `BankIconControl` shows it. */
export const bankIcon = (name: string, icons: readonly number[]) =>
  scene({
    path: 'slot/{0}.object',
    args: [name],
    max: 30,
    root: 'control',
    size,
    flow: 'stack',
    states: { default: 0, stick: 250, additional_win: 700, anim: 700, disappear: 500 },
    briefly: ['additional_win', 'anim', 'disappear'],
    nodes: {
      burst: turningRays(230, { shownIn: ['additional_win', 'anim'] }),
      back: picture('flat', {
        size: [size[0] - 4, size[1]],
        pin: 'center',
        tint: 'night',
        shownIn: shown,
        overlaps: true,
      }),
      rim: outline([size[0] - 6, size[1] - 6], 'gold', { pin: 'center', shownIn: shown }),
      face: states(
        icons.map((icon) => `icon_${icon}`),
        Object.fromEntries(
          icons.map((icon) => [
            `face_${icon}`,
            picture(
              { of: `machine symbol ${icon}` },
              {
                size: [size[0] - 20, size[1] - 14],
                pin: 'center',
                shownIn: [`icon_${icon}`],
                overlaps: true,
              },
            ),
          ]),
        ),
      ).with({ size, at: [0, 0], flow: 'stack' }),
      price: timed(
        { shown: 0, hidden: 0 },
        {
          nodes: {
            pricePlate: picture('pill', { size: [120, 32], at: [15, 96], shownIn: ['shown'], overlaps: true }),
            coin_txt: text('100', { size: [112, 30], at: [19, 97], fontSize: 25, color: 'gold', shownIn: ['shown'] }),
          },
        },
      ).with({ size, at: [0, 0], overlaps: true }),
      stars: sparks({ size: [190, 170], pin: 'center', shownIn: ['additional_win', 'anim', 'disappear'] }),
    },
  });
