import { holder, picture, scene, sparks } from '#engine/scene/contract';
import { turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { WalkingIconsNameConvention } from '../../framework/components/featureItems/walkingIcons';
import { walkingIcons } from '../../framework/components/featureItems/WalkingIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { switchedBackground } from '../../framework/components/switchers/Backgrounds.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { reSpinIconOffset, Slot348IconsConfig, slot348PotNames } from './Slot348Config';

const { cashIconsIds, wildIconId, jackpotIcons, reSpinEmptyIconId } = new Slot348IconsConfig();
export const slot348Icons = featureIconsScene({
  cash: [...cashIconsIds, ...cashIconsIds.map((id) => id + reSpinIconOffset)],
  ids: jackpotIcons,
  empty: [reSpinEmptyIconId],
});

export const walkingCashNames = new WalkingIconsNameConvention('cash');
const overReels = holder(...reelsBox.size).with(reelsBox);

export const slot348Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot348PotNames),
    background: switchedBackground('bg', ['bg_0'], ['bg_1']),
    icons1: overReels,
    anim_icons1: overReels,
    ...walkingIcons(walkingCashNames, wildIconId),
    sticky_holder: overReels,
    ...infoTooltip('In free spins wilds with coins walk over the reels, and pay with each step!', { about: 'turtle' }),
  },
});

/** Lies over an icon that has stuck, when the re-spins are over. */
export const winAnimScene = scene({
  path: 'slot/stickyicon/winAnim.object',
  max: 15,
  root: 'control',
  size: [150, 132],
  flow: 'stack',
  states: { default: 0, show: 500 },
  nodes: {
    rays: turningRays(230, { shownIn: ['show'] }),
    light: picture('glow', { size: [230, 210], pin: 'center', tint: 'gold', shownIn: ['show'] }),
    stars: sparks({ size: [150, 132], pin: 'center', shownIn: ['show'] }),
  },
});
