import { scene } from '#engine/scene/contract';
import { bigIconsNodes, bigSymbolScene } from '../../framework/components/bigIcons/BigIcon.scene';
import { puzzleMapPopup, puzzlePanel } from '../../framework/components/puzzle/Puzzle.scene';

export const stackedIcons = [3, 4, 5, 6];

export const slot282Scene = scene({ path: 'slot/scene.object', nodes: { ...bigIconsNodes, ...puzzlePanel(12) } });

/** Each icon has a folder, and in it a scene for each size of its stacks. */
export const stackedIconScene = scene({
  ...bigSymbolScene,
  path: 'slot/stacked_anim_{0}/stacked_icon_{1}x{2}.object',
  args: [stackedIcons, 2, 2],
});

export const slot282PuzzleScene = scene({ ...puzzleMapPopup, title: 'Turkey Puzzle' });
