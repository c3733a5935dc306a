import { picture, scene, states } from '#engine/scene/contract';
import { outline, thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { overReels } from '../../framework/screen/scene/Slot.scene';

export const slot283Icons = featureIconsScene();
export const slot283Jackpots = ['mini', 'minor', 'major', 'grand', 'mega'];

export const slot283Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot283Jackpots),
    reel_bg: states(['default', 'fs'], {
      reelRim: outline([776, 428], 'gold', { at: [0, 0], shownIn: ['fs'] }),
    }).with({ size: [776, 428], at: [180, 110] }),
    icons1: overReels,
    anim_icons1: overReels,
    icons2: overReels,
    anim_icons2: overReels,
    zone_sign: states(['default', 'state_0', 'state_1', 'state_2'], {
      board: picture('window', { size: [112, 150], at: [0, 0], shownIn: ['state_0', 'state_1', 'state_2'] }),
      wildWoods: thing('deciduous tree', 84, { at: [14, 12], shownIn: ['state_0'], motion: 'springIn' }),
      wildWords: picture({ words: 'WILDS' }, { size: [96, 34], at: [8, 104], shownIn: ['state_0'] }),
      richMountain: thing('snow capped mountain', 84, { at: [14, 12], shownIn: ['state_1'], motion: 'springIn' }),
      richWords: picture({ words: 'RICHES' }, { size: [96, 34], at: [8, 104], shownIn: ['state_1'] }),
      wheel: thing('ferris wheel', 84, { at: [14, 12], shownIn: ['state_2'], motion: 'springIn' }),
      wheelWords: picture({ words: 'WHEEL' }, { size: [96, 34], at: [8, 104], shownIn: ['state_2'] }),
    }).with({ size: [112, 150], at: [960, 166] }),
  },
});
