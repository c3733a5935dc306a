import { featureIconsScene } from '../../framework/components/featureIcons.scene';

export const slot285Icons = featureIconsScene({ ids: [19, 20, 21, 22] });
