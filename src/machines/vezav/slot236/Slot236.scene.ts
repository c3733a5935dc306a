import { container, holder, label, picture, row, scene, series, sparks, text, timed } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { freeSpinsCall } from '../../framework/components/freeSpins/freeSpinsCall.scene';
import { freeSpinsPopupScene } from '../../framework/components/popups/Features.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot236Icons = featureIconsScene();

const [left, top] = reelsBox.at;
const reelWidth = reelsBox.size[0] / 5;

export const slot236Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    // Above the borders between the reels.
    way_points: container({
      wayPoints: series('way_point_{0}', 4, holder(0, 0)),
    }).with({ size: [3 * reelWidth, 1], at: [left + reelWidth, top + 20], flow: 'row', gap: reelWidth, padding: 0 }),
    flowers: holder(1136, 640).with({ size: [1136, 640], at: [0, 0], overlaps: true }),
    free_spins_call: freeSpinsCall,
    ...infoTooltip('When the wind blows, blossoms fly in and turn symbols wild!', {
      buttonId: 'tooltip_btn',
      about: 'cherry blossom',
    }),
  },
});

/** A wild that flies to its cell. */
export const randomWildScene = scene({
  path: 'slot/random_wild/scene.object',
  size: [110, 110],
  max: 20,
  flow: 'stack',
  nodes: {
    trail: sparks({ size: [150, 150], pin: 'center' }),
    blossom: picture({ of: 'machine hero' }, { size: [110, 110], pin: 'center', motion: 'turn' }),
  },
});

/** The petals that scatter where a wild has settled. */
export const particleFlowerScene = scene({
  path: 'slot/particle_flower/scene.object',
  size: [150, 132],
  max: 20,
  flow: 'stack',
  nodes: {
    flower: timed(
      { idle: 0, appear: 700 },
      {
        nodes: {
          glow: picture('glow', {
            size: [230, 210],
            pin: 'center',
            tint: 'gold',
            shownIn: ['appear'],
            motion: 'springIn',
          }),
          petals: sparks({ size: [200, 180], pin: 'center', shownIn: ['appear'] }),
        },
      },
    ).with({ size: [150, 132], flow: 'stack' }),
  },
});

/** Tells that the free spins have paid more. */
export const multiplierScene = scene({
  ...freeSpinsPopupScene,
  nodes: {
    ...freeSpinsPopupScene.nodes,
    factor: row(
      { look: 'pill', size: [350, 46], pin: 'center', at: [0, 240], gap: 6, shownIn: ['win'] },
      {
        caption: label('All wins were multiplied by', { fontSize: 20, size: [270, 30] }),
        multiplierTxt: text('2', { fontSize: 26, color: 'gold', size: [30, 34] }),
      },
    ),
  },
});
