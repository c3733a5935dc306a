import { featureIconsScene } from '../../framework/components/featureIcons.scene';

export const slot279Icons = featureIconsScene();
