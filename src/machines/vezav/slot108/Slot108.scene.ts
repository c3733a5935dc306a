import { featureIconsScene } from '../../framework/components/featureIcons.scene';

export const slot108Icons = featureIconsScene({ ids: [16, 17, 18, 19, 20, 21, 22, 23] });
