import { picture, row, scene, sound, sparks, text } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { countingJackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { winPopup } from '../../framework/components/popups/Features.scene';
import { overReels } from '../../framework/screen/scene/Slot.scene';
import { rowReelHolders } from '../common/reels/RowReels.scene';

// The icons are those of `Slot264CustomConfig`, which a scene cannot read.
const firstCoin = 17;
const firstPot = 25;
const transformed = 28;
const empty = 14;
const range = (first: number, count: number) => Array.from({ length: count }, (_, index) => first + index);
const jackpotNames = ['mini', 'minor', 'major'];

export const slot264Icons = featureIconsScene({
  cash: range(firstCoin, firstPot - firstCoin),
  sticky: [...range(firstPot, jackpotNames.length), transformed],
  empty: [empty],
});

export const slot264Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...countingJackpotPanel(jackpotNames),
    ...rowReelHolders(3),
    sticky_holder: overReels,
  },
});

const pots = jackpotNames.map((_, id) => `jackpot_${id}`);
const plate = (shownIn: readonly string[], top: number) =>
  ({ look: 'pill', size: [128, 36], at: [11, top], shownIn }) as const;
const value = text('1,000', { size: [116, 32], fontSize: 26, color: 'gold' });

/** An icon that stays over its cell. In "idle_2" it carries two values. */
export const stickyIconScene = scene({
  path: 'slot/sticky_icon/scene.object',
  root: 'control',
  max: 16,
  size: [150, 132],
  flow: 'stack',
  states: { default: 0, idle: 300, idle_2: 400, ...Object.fromEntries(pots.map((state) => [state, 0])) },
  nodes: {
    back: picture({ of: 'machine cell' }, { size: [146, 132], pin: 'center', shownIn: ['idle', 'idle_2', ...pots] }),
    coin: picture({ of: 'coin' }, { size: [104, 104], pin: 'center', shownIn: ['idle', 'idle_2'] }),
    ...Object.fromEntries(
      pots.map((state, id) => [
        state,
        picture({ of: `machine symbol ${firstPot + id}` }, { size: [132, 122], pin: 'center', shownIn: [state] }),
      ]),
    ),
    glitter: sparks({ size: [144, 128], pin: 'center', shownIn: ['idle', 'idle_2'] }),
    upper: row(plate(['idle_2'], 8), { upper_txt: value }),
    lower: row(plate(['idle', 'idle_2'], 88), { lower_txt: value }),
  },
});

export const slot264JackpotScene = winPopup(
  'slot/popups/jackpot/scene.object',
  'JACKPOT',
  jackpotNames.map((_, id) => `state_${id}`),
);

export const slot264Sounds = scene({
  path: 'slot/sounds.object',
  nodes: { sticky_icon_fly_sound: sound(), sticky_icon_landing_sound: sound(), sticky_icon_win_sound: sound() },
});
