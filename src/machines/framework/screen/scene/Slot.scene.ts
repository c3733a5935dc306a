import { holder, picture, scene } from '#engine/scene/contract';
import { counterPanel } from '../../components/counters/Counters.scene';
import { switchedBackground } from '../../components/switchers/Backgrounds.scene';

/** Where the reels stand in the scene. The holders of lines and icons all have this box. */
export const reelsBox = { size: [750, 396], at: [193, 126] } as const;

const overReels = () => holder(...reelsBox.size).with(reelsBox);

/** What every machine has. A machine declares its own nodes in a contract with the same path. */
export const slotScene = scene({
  path: 'slot/scene.object',
  size: [1136, 640],
  flow: 'stack',
  nodes: {
    background: switchedBackground('background', ['ordinary_spins'], ['free_spins']),
    frame: picture({ of: 'machine card' }, { size: [776, 428], at: [180, 110] }),
    reelBacks: picture({ of: 'machine reels' }, reelsBox),
    lines: overReels(),
    icons0: overReels(),
    anim_icons0: overReels(),
    title: picture({ of: 'machine title' }, { size: [420, 64], at: [358, 58] }),
    respin_panel: counterPanel('Re-spins'),
    slot_top_panel: holder(776, 50).with({ at: [180, 60] }),
  },
});
