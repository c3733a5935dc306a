import { box, holder, picture } from '#engine/scene/contract';

/** Where the reels show, as a part of the page's scene. */
export const reelNodes = (width: number, height: number) =>
  box(
    { size: [width, height] },
    {
      reelBacks: picture('field', { size: [width, height], at: [0, 0] }),
      icons: holder(width, height).with({ id: 'icons0', at: [0, 0] }),
      animIcons: holder(width, height).with({ id: 'anim_icons0', at: [0, 0], overlaps: true }),
    },
  );
