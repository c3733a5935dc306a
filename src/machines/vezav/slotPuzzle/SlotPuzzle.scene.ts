import { scene } from '#engine/scene/contract';
import { puzzlePanel } from '../../framework/components/puzzle/Puzzle.scene';

export const slotPuzzleScene = scene({ path: 'slot/scene.object', nodes: puzzlePanel(13) });
