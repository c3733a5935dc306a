import { featureIconsScene } from '../../framework/components/featureIcons.scene';

export const slotEIcons = featureIconsScene();
