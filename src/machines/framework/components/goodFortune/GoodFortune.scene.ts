import { box, flyingCoins, type NodeContracts, picture, scene, timed } from '#engine/scene/contract';
import { shining } from '#engine/scene/pieces';
import { reelsBox } from '../../screen/scene/Slot.scene';

/** The machine's hero over the reels, in this state of the node above it. */
export const goodFortuneAnnouncement = (state: string) =>
  box(
    { size: reelsBox.size, at: [0, 0], shownIn: [state] },
    {
      hero: shining('machine hero', 220, { pin: 'center', at: [0, -40] }),
      coins: flyingCoins({ size: [420, 360], pin: 'center' }),
      words: picture({ words: 'GOOD FORTUNE' }, { size: [560, 100], pin: 'center', at: [0, 110], motion: 'springIn' }),
    },
  );

/** For the machine's "slot/scene.object": its hero appears over the turning reels. */
export const goodFortune = (): NodeContracts => ({
  good_fortune: timed({ default: 0, anim: 1600 }, { nodes: { announcement: goodFortuneAnnouncement('anim') } }).with(
    reelsBox,
  ),
});

/** The same as a scene of its own, for a machine that creates it when it is needed. */
export const goodFortuneOverReels = () =>
  scene({
    path: 'slot/good_fortune/scene.object',
    root: 'control',
    size: reelsBox.size,
    flow: 'stack',
    states: { default: 0, show: 1600 },
    briefly: ['show'],
    nodes: { announcement: goodFortuneAnnouncement('show') },
  });
