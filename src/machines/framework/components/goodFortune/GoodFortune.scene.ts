import { box, flyingCoins, type NodeContracts, picture, timed } from '#engine/scene/contract';
import { shining } from '#engine/scene/pieces';
import { reelsBox } from '../../screen/scene/Slot.scene';

/** For the machine's "slot/scene.object": its hero appears over the turning reels. */
export const goodFortune = (): NodeContracts => ({
  good_fortune: timed(
    { default: 0, anim: 1600 },
    {
      nodes: {
        announcement: box(
          { size: reelsBox.size, at: [0, 0], shownIn: ['anim'] },
          {
            hero: shining('machine hero', 220, { pin: 'center', at: [0, -40] }),
            coins: flyingCoins({ size: [420, 360], pin: 'center' }),
            words: picture(
              { words: 'GOOD FORTUNE' },
              { size: [560, 100], pin: 'center', at: [0, 110], motion: 'springIn' },
            ),
          },
        ),
      },
    },
  ).with(reelsBox),
});
