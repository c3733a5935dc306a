import { box, holder, label, type NodeContracts, picture, row, sparks, states, text } from '#engine/scene/contract';
import { featureIconsScene } from '../../../framework/components/featureIcons.scene';
import { CELL_SIZE } from '../../../framework/reels/engine/ReelsConfig';
import { reelsBox } from '../../../framework/screen/scene/Slot.scene';
import { firstPayingIcon, miniSlotCount, payingIconCount } from './miniSlotRecords';

const miniSize = [3 * CELL_SIZE.x, 3 * CELL_SIZE.y] as const;

/** The icons 0 to 15 are those of the main slot and of the mini slots, and the further ones those of its features. */
export const miniSlotIcons = (...ids: number[]) => featureIconsScene({ ids });

const miniSlot = (slot: number): NodeContracts => ({
  [`mini_slot_${slot}`]: states(['hide', 'show'], {
    [`back of ${slot}`]: box(
      { size: miniSize, at: [0, 0], look: 'tile', tint: 'night' },
      Object.fromEntries(
        [0, 1, 2].map((reel) => [
          `back ${reel} of ${slot}`,
          picture('tile', { size: [140, 388], at: [150 * reel + 5, 4], tint: 'black', opacity: 0.5 }),
        ]),
      ),
    ),
    [`line of ${slot}`]: picture('tile', { size: [450, 132], at: [0, 132], tint: 'gold', opacity: 0.3 }),
    [`icons${slot}`]: holder(...miniSize).with({ at: [0, 0] }),
    [`anim_icons${slot}`]: holder(...miniSize).with({ at: [0, 0] }),
  }).with({ size: miniSize, at: reelsBox.at, flow: 'stack' }),
});

const prize = (icon: number, index: number): NodeContracts => ({
  [`prize_${icon}`]: states(['default', 'win'], {
    [`lit ${icon}`]: picture('tile', { size: [276, 66], at: [0, 0], tint: 'gold', shownIn: ['win'] }),
    [`prize row ${icon}`]: row(
      { size: [276, 66], at: [0, 0], gap: 4, padding: 0 },
      {
        [`won icon ${icon}`]: picture({ of: `machine symbol ${icon}` }, { size: [64, 58] }),
        [`times ${icon}`]: label('x3', { size: [44, 34], fontSize: 22 }),
        [`prize_txt_${icon}`]: text('200', { size: [140, 40], fontSize: 28, color: 'gold' }),
      },
    ),
    [`stars ${icon}`]: sparks({ size: [276, 66], at: [0, 0], shownIn: ['win'] }),
  }).with({ size: [276, 66], at: [12, 46 + 68 * index], flow: 'stack' }),
});

/** For the machine's "slot/scene.object": its mini slots with their pay table, and the main slot that they hide. */
export function miniSlotNodes(mainSlotId: string): NodeContracts {
  const range = (count: number, first: number) => Array.from({ length: count }, (_, index) => first + index);
  return {
    // The dark ground is seen while the main slot is hidden.
    frame: box(
      { size: [776, 428], at: [180, 110], flow: 'stack' },
      {
        card: picture({ of: 'machine card' }, { size: [776, 428], at: [0, 0] }),
        ground: picture('tile', { size: reelsBox.size, at: [13, 16], tint: 'night' }),
      },
    ),
    reelBacks: states(['show', 'hide'], {
      mainBacks: picture({ of: 'machine reels' }, { size: reelsBox.size, at: [0, 0] }),
    }).with({ ...reelsBox, id: mainSlotId, flow: 'stack' }),
    ...Object.assign({}, ...range(miniSlotCount, 1).map(miniSlot)),
    mini_slot_paytable: states(['hide', 'show'], {
      paytableCard: picture('window', { size: [300, 396], at: [0, 0] }),
      paytableTitle: label('MINI SLOT', { size: [276, 34], at: [12, 10], fontSize: 26, color: 'gold' }),
      ...Object.assign({}, ...range(payingIconCount, firstPayingIcon).map(prize)),
    }).with({ size: [300, 396], at: reelsBox.at, flow: 'stack' }),
  };
}
