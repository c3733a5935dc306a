import { featureIconsScene } from '../../framework/components/featureIcons.scene';

export const slot105Icons = featureIconsScene({ ids: [16, 17, 18, 19, 221] });
