import { container, picture, scene, series, states, timed } from '#engine/scene/contract';
import { outline } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel, jackpotPopup } from '../../framework/components/jackpots/Jackpots.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { frameIcon, shadeIcon, slot137ReelHolders } from '../common/reSpins/RowReSpins.scene';
import { slot155Icons as icons } from './icons';
import { JACKPOT_STICKY_ICONS_IDS, slot155Jackpots } from './Slot155Helper';

const usual = featureIconsScene({ cash: icons.roses, sticky: JACKPOT_STICKY_ICONS_IDS, empty: [icons.petal] });
export const slot155IconsScene = scene({
  ...usual,
  nodes: {
    ...usual.nodes,
    ...frameIcon(icons.redFrame, 'stop'),
    ...frameIcon(icons.goldFrame),
    ...shadeIcon(icons.background, 'gold', 0.2),
  },
});

const lineSize = [reelsBox.size[0], reelsBox.size[1] / 3] as const;
const border = timed(
  { default: 0, show: 500 },
  {
    nodes: {
      rim: outline(lineSize, 'gold', { at: [0, 0], shownIn: ['show'] }),
      factor: picture(
        { words: 'x2' },
        { size: [84, 56], pin: 'right', at: [-38, 0], shownIn: ['show'], motion: 'springIn' },
      ),
    },
  },
).with({ size: lineSize, flow: 'stack' });

export const slot155Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot155Jackpots),
    ...slot137ReelHolders,
    line_borders: container({ borders: series('line_border_{0}', 3, border) }).with({
      ...reelsBox,
      columns: 1,
      gap: 0,
    }),
    ...infoTooltip('Six roses stay and start re-spins. A full row turns to gold and pays twice!', { about: 'rose' }),
  },
});

const nameOf = (name: string) =>
  picture({ words: name.toUpperCase() }, { size: [360, 100], at: [0, 0], shownIn: [`${name}_txt`], motion: 'pulse' });
const [minor, major, grand] = slot155Jackpots;

export const slot155JackpotPopup = scene({
  ...jackpotPopup,
  nodes: {
    ...jackpotPopup.nodes,
    page: states(['minor_txt', 'major_txt', 'grand_txt'], {
      minor: nameOf(minor),
      major: nameOf(major),
      grand: nameOf(grand),
    }).with({ size: [360, 100], pin: 'center', at: [0, -156], overlaps: true }),
  },
});
