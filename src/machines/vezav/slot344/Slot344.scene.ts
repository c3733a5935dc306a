import { scene } from '#engine/scene/contract';
import { freeSpinsPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';

export const slot344Icons = featureIconsScene({ cash: [16, 17, 18, 19] });

export const slot344Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(),
    fs_count: freeSpinsPanel('count_txt'),
    ...infoTooltip('Wake the sloth with three palm trees. In free spins every coin pays twice what it is worth!', {
      buttonId: 'tooltip_btn',
      about: 'coin',
    }),
  },
});
