import { label, picture, row, scene, sound, sparks, text, timed } from '#engine/scene/contract';
import { turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { WalkingIconsNameConvention } from '../../framework/components/featureItems/walkingIcons';
import { walkingIcons } from '../../framework/components/featureItems/WalkingIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { switchedBackground } from '../../framework/components/switchers/Backgrounds.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { overReels } from '../../framework/screen/scene/Slot.scene';
import { reSpinIconOffset, Slot348IconsConfig, slot348PotNames } from './Slot348Config';

const { cashIconsIds, wildIconId, jackpotIcons, reSpinEmptyIconId } = new Slot348IconsConfig();
export const slot348Icons = featureIconsScene({
  cash: [...cashIconsIds, ...cashIconsIds.map((id) => id + reSpinIconOffset)],
  ids: jackpotIcons,
  empty: [reSpinEmptyIconId],
});

export const walkingCashNames = new WalkingIconsNameConvention('cash');

const counterSize = [210, 30] as const;
const counterOf = (words: string, textId: string, shownIn: readonly string[]) =>
  row(
    { look: 'pill', size: counterSize, pin: 'center', gap: 4, shownIn },
    {
      [`${textId} caption`]: label(words, { fontSize: 20, size: [124, 26] }),
      [textId]: text('3', { fontSize: 24, color: 'gold', size: [56, 30], motion: 'springIn', movesIn: ['update_rs'] }),
    },
  );

export const slot348Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot348PotNames),
    background: switchedBackground('bg', ['bg_0'], ['bg_1']),
    icons1: overReels,
    anim_icons1: overReels,
    ...walkingIcons(walkingCashNames, wildIconId, { hasPrice: true }),
    sticky_holder: overReels,
    respin_panel: timed(
      { default: 0, show_fs: 300, show_rs: 400, update_rs: 300 },
      {
        nodes: {
          freeSpins: counterOf('Free spins', 'counter_txt', ['show_fs']),
          reSpins: counterOf('Re-spins', 'counter_rs', ['show_rs', 'update_rs']),
        },
      },
    ).with({ size: counterSize, at: [692, 518], inFront: true }),
    ...infoTooltip('In free spins wilds with coins walk over the reels, and pay with each step!', { about: 'turtle' }),
  },
});

export const slot348Sounds = scene({ path: 'slot/sounds.object', nodes: { reels_spin_2: sound() } });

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
    light: picture('glow', { size: [230, 210], pin: 'center', tint: 'gold', opacity: 0.35, shownIn: ['show'] }),
    stars: sparks({ size: [150, 132], pin: 'center', shownIn: ['show'] }),
  },
});
