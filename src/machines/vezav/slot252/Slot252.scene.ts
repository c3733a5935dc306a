import { holder, picture, row, scene, sparks, text } from '#engine/scene/contract';
import { bigIconsNodes } from '../../framework/components/bigIcons/BigIcon.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { winPopup } from '../../framework/components/popups/Features.scene';
import { sceneSwitcherNodes } from '../../framework/components/switchers/Backgrounds.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { pearlNames, pearls, Slot252SlotConfig } from './Slot252Config';

const { respins } = new Slot252SlotConfig();
export const slot252PotNames = ['mini', 'minor', 'major', 'grand'];

export const slot252Icons = featureIconsScene({
  cash: [...respins.pearlIconIds, ...respins.giantPearlIconIds],
  ids: [respins.emptyIconId],
  empty: [respins.emptyIconId],
});

const [left, top] = reelsBox.at;
const box = (reel: number, line: number, reels: number, lines: number) => ({
  size: [150 * reels, 132 * lines] as const,
  at: [left + 150 * reel, top + 132 * line] as const,
});
/** By engine, from 1 on. */
const boxes = [
  ...[0, 1, 2].map((line) => box(0, line, 2, 1)),
  ...[0, 1, 2].map((line) => box(3, line, 2, 1)),
  box(2, 0, 1, 3),
];
const holders = boxes.flatMap((one, index) =>
  ['icons', 'anim_icons'].map((name) => [`${name}${index + 1}`, holder(...one.size).with(one)] as const),
);

export const slot252Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...sceneSwitcherNodes,
    ...jackpotPanel(slot252PotNames),
    ...bigIconsNodes,
    ...Object.fromEntries(holders),
    sticky_holder: holder(...reelsBox.size).with(reelsBox),
    ...infoTooltip(
      'Five pearls start the re-spins. A black one wins the pot of its zone, and full zones double all pots!',
      {
        about: 'oyster',
      },
    ),
  },
});

const shining = { default: 0, anim: 500, win: 900, idle: 0 };
const price = (width: number, at: readonly [number, number]) =>
  row(
    { look: 'pill', size: [width, 38], at },
    { price_txt: text('1,000', { size: [width - 12, 34], fontSize: 28, color: 'gold' }) },
  );

/** A pearl that stays on its cell. Its back hides what spins below it. */
const pearlOf = (path: string, of: string, isGiant: boolean) => {
  const height = isGiant ? 396 : 132;
  return {
    path,
    root: 'control',
    size: [150, height],
    flow: 'stack',
    states: shining,
    nodes: {
      back: picture({ of: 'machine cell' }, { size: [146, height], pin: 'center' }),
      rim: picture('rim', { size: [148, height], pin: 'center', opacity: isGiant ? 1 : 0 }),
      pearl: picture(
        { of },
        { size: isGiant ? [142, 142] : [104, 104], pin: 'center', motion: 'pulse', movesIn: ['win'] },
      ),
      glitter: sparks({ size: [144, height - 4], pin: 'center', shownIn: ['anim', 'win'] }),
      plate: price(128, [11, isGiant ? 290 : 88]),
    },
  } as const;
};
export const [smallPearlScenes, giantPearlScenes] = [false, true].map((isGiant) =>
  pearlNames.map((name) =>
    scene(pearlOf(`slot/${isGiant ? 'giant_' : ''}pearls/${name}/scene.object`, pearls[name], isGiant)),
  ),
);
export const pearlScene = scene({
  ...pearlOf('slot/pearls/{0}/scene.object', pearls.white, false),
  args: pearlNames,
  max: 12,
});
export const giantPearlScene = scene({
  ...pearlOf('slot/giant_pearls/{0}/scene.object', pearls.white, true),
  args: pearlNames,
});

export const slot252JackpotScene = winPopup('slot/popups/jackpot/scene.object', 'JACKPOT');
