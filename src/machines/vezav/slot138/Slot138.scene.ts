import { scene } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { progressPanel } from '../../framework/components/progress/Progress.scene';

export const slot138Icons = featureIconsScene({ ids: [17, 18, 19, 20, 22, 23] });

export const slot138Scene = scene({ path: 'slot/scene.object', nodes: progressPanel(17) });
