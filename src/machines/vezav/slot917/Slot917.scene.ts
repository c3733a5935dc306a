import { scene } from '#engine/scene/contract';
import { goodFortune } from '../../framework/components/goodFortune/GoodFortune.scene';
import { jackpotTopPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { accumulator, progressPanel } from '../../framework/components/progress/Progress.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { prizeWheel } from '../../framework/components/wheels/Wheels.scene';

export const slot917Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotTopPanel(),
    ...accumulator(5, { place: 1 }),
    ...progressPanel(12),
    ...goodFortune(),
    ...prizeWheel(),
    ...infoTooltip('Three trophies win a jackpot, and three big wheels spin the prize wheel!', { about: 'trophy' }),
  },
});
