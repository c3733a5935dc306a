import { holder, type NodeContracts, picture, scene } from '#engine/scene/contract';
import type { Looks } from '#engine/scene/looks';
import { counterPanel } from '../../components/counters/Counters.scene';
import { switchedBackground } from '../../components/switchers/Backgrounds.scene';

/** Where the reels stand in the scene. The holders of lines and icons all have this box. */
export const reelsBox = { size: [750, 396], at: [193, 126] } as const;

/** A place over all reels, for what the code puts there. */
export const overReels = holder(...reelsBox.size).with(reelsBox);

/**
 * For a machine with several reel engines side by side: the backs and holders of each in its box. Those of the first
 * take the place of the common ones. The lines are those of `MultiEngineLinesHolderBuilder`.
 */
export const reelSets = (boxes: readonly Looks[], iconsHolderName = 'icons{0}'): NodeContracts =>
  Object.fromEntries(
    boxes.flatMap((box, engine) => {
      const named = (id: string) => holder(0, 0).with({ ...box, id: id.replace('{0}', `${engine}`) });
      return [
        [`reelBacks${engine || ''}`, picture({ of: 'machine reels' }, box)],
        [`lines${engine || ''}`, named('lines_holder_{0}')],
        [`icons${engine}`, named(iconsHolderName)],
        [`anim_icons${engine}`, named('anim_icons{0}')],
      ];
    }),
  );

/** What every machine has. A machine declares its own nodes in a contract with the same path. */
export const slotScene = scene({
  path: 'slot/scene.object',
  size: [1136, 640],
  flow: 'stack',
  nodes: {
    background: switchedBackground('background', ['ordinary_spins'], ['free_spins']),
    frame: picture({ of: 'machine card' }, { size: [776, 428], at: [180, 110] }),
    reelBacks: picture({ of: 'machine reels' }, reelsBox),
    lines: overReels,
    icons0: overReels,
    anim_icons0: overReels,
    title: picture({ of: 'machine title' }, { size: [420, 64], at: [358, 58] }),
    respin_panel: counterPanel('Re-spins'),
    slot_top_panel: holder(776, 50).with({ at: [180, 60] }),
  },
});
