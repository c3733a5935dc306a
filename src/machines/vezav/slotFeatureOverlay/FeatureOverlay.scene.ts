import { holder, scene, sound } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

/** Landed on the top line of a reel, the caller becomes the called icon. */
export const callingIcon = 11;
export const calledIcon = 21;
export const anticipatedIcon = 12;
export const overlayDuration = 600;

export const featureOverlayIcons = featureIconsScene({ ids: [calledIcon], states: { show: overlayDuration } });

export const featureOverlayScene = scene({
  path: 'slot/scene.object',
  nodes: { feature_icons: holder(...reelsBox.size).with({ ...reelsBox, overlaps: true }) },
});

export const featureOverlaySounds = scene({
  path: 'slot/sounds.object',
  nodes: { icon_landing_21_sound: sound(), icon_landing_12_sound: sound() },
});
