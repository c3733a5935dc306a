import { box, holder, picture, scene, series, sparks, timed } from '#engine/scene/contract';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { expandingWildIcons } from '../common/icons/ExpandingWild.scene';

export const slotJIcons = expandingWildIcons({ sticky: [13] });

const flame = (x: number) => picture({ of: 'fire' }, { size: [96, 96], at: [x, 318], motion: ['springIn', 'float'] });

export const slotJScene = scene({
  path: 'slot/scene.object',
  nodes: {
    lines_flame: timed(
      { default: 0, burn: 400 },
      {
        nodes: {
          flames: box(
            { size: [750, 420], at: [0, 0], shownIn: ['burn'] },
            Object.fromEntries([0, 1, 2, 3, 4].map((reel) => [`flame ${reel}`, flame(27 + 150 * reel)])),
          ),
        },
      },
    ).with({ ...reelsBox, overlaps: true }),
    final_flying_position: holder(10, 10).with({ at: [563, 590] }),
    starsHolder: holder(...reelsBox.size)
      .with({ ...reelsBox, overlaps: true })
      .containing({
        stars: series(
          'star_{0}',
          5,
          timed(
            { default: 0, play: 600 },
            {
              nodes: {
                star: picture(
                  { of: 'glowing star' },
                  { size: [110, 110], at: [0, 0], shownIn: ['play'], motion: 'springIn' },
                ),
                splash: sparks({ size: [150, 132], at: [-20, -11], shownIn: ['play'] }),
              },
            },
          ).with({ size: [110, 110], at: [0, 0] }),
        ),
      }),
  },
});
