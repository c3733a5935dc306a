import { counterPanel } from '../../../framework/components/counters/Counters.scene';
import { type FeatureIcons, featureIconsScene } from '../../../framework/components/featureIcons.scene';

/** The icons of a machine whose icons fall: they win with "anim1", and burst with "anim0". */
export const freeFallIcons = (icons: FeatureIcons = {}) =>
  featureIconsScene({ ...icons, states: { anim1: 1000, anim0: 350, ...icons.states } });

/** A machine spreads it into its slot scene. */
export const freeFallNodes = { falls_panel: counterPanel('Falls', 'falls_txt') };
