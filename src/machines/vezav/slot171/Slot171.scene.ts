import { container, scene, sound } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { progressPanel } from '../../framework/components/progress/Progress.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { animReelHolder, frameGlow, rowReelHolders } from '../common/reels/RowReels.scene';
import { Slot171Constants } from './Slot171Constants';

const { FAST_CASH_ICONS, MOON_ICON, EMPTY_ICON, ROCKET_ICON } = Slot171Constants;

export const slot171Icons = featureIconsScene({ cash: [...FAST_CASH_ICONS, MOON_ICON], empty: [EMPTY_ICON] });

export const slot171Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...rowReelHolders(4),
    ...animReelHolder(5),
    frame_glow: frameGlow,
    ...progressPanel(ROCKET_ICON),
    ...infoTooltip('Six coins or moons start re-spins. Collect ten rockets to turn the prize wheels!', {
      about: 'rocket',
    }),
  },
});

export const slot171Sounds = scene({
  path: 'slot/sounds.object',
  nodes: {
    icon_special_moon_win: sound(),
    respin_start_sound: sound(),
    icon_landing_21_sound: sound(),
    icon_special_moon: sound(),
    respin_box_text_change: container({ respin_box_text_change_sound: sound() }),
  },
});
