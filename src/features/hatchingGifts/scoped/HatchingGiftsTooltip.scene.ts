import { label, row, scene, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

export const hatchingGiftsTooltip = scene({
  path: 'HatchingGifts/Tooltip/tooltip.object',
  size: [300, 56],
  nodes: {
    tooltipStates: timed(
      { Hide: 150, Show: 150 },
      {
        nodes: {
          plate: row(
            { look: 'pill', size: [300, 56], gap: 8 },
            { egg: thing('hatching chick', 40), words: label('Your gift is hatching!', { size: [220, 28] }) },
          ),
        },
      },
    ),
  },
});
