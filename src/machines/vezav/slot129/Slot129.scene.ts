import { row, scene, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { progressPanel } from '../../framework/components/progress/Progress.scene';

export const slot129Icons = featureIconsScene({ sticky: [2] });

export const slot129Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...progressPanel(13),
    progress_pool: row(
      { look: 'pill', size: [104, 36], at: [962, 312], gap: 2, padding: 0 },
      { coin: thing('coin', 24), progress_pool_txt: text('0', { size: [72, 26], fontSize: 18, color: 'gold' }) },
    ),
  },
});
