import { scene } from '#engine/scene/contract';
import { countingJackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { puzzlePanel } from '../../framework/components/puzzle/Puzzle.scene';

export const slot919Jackpots = ['mini', 'minor', 'major', 'mega'];

export const slot919Scene = scene({
  path: 'slot/scene.object',
  nodes: { ...countingJackpotPanel(slot919Jackpots), ...puzzlePanel(12) },
});
