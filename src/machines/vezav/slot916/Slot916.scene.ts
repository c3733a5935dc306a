import { scene } from '#engine/scene/contract';
import { counterPanel, featureInfoPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { wildCellsNodes } from '../../framework/components/wilds/WildCells.scene';

export const slot916Icons = scene({ ...featureIconsScene(), path: 'slot/icons/icons.object' });

export const slot916Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...wildCellsNodes,
    feature_info: featureInfoPanel,
    multiplier_panel: counterPanel('WINS x', 'multiplier_txt'),
  },
});
