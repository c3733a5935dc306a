import { button, label, picture, row, scene, series, text } from '#engine/scene/contract';
import { heading, thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { lockItLinkRects } from '../../framework/components/lockItLink/LockItLink.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';
import { shadeIcon, slot137ReelHolders } from '../common/reSpins/RowReSpins.scene';
import { slot190Icons as icons } from './icons';

export const slot190Jackpots = ['mini', 'minor', 'major'] as const;

const usual = featureIconsScene({ cash: icons.logs, empty: [icons.empty] });
export const slot190IconsScene = scene({ ...usual, nodes: { ...usual.nodes, ...shadeIcon(icons.shade) } });

export const slot190Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot190Jackpots),
    ...slot137ReelHolders,
    links_holder: overReels,
    bonus_holder: overReels,
    ...infoTooltip('Six logs stay and start re-spins. Four or more in a rectangle link into a dam, and pay twice!', {
      about: 'wood',
    }),
  },
});

/** A dam pays its logs twice. */
export const damScenes = lockItLinkRects.map(({ path }) =>
  scene({
    path,
    nodes: { factor: picture({ words: 'x2' }, { size: [72, 50], pin: 'top', at: [0, -14], motion: 'springIn' }) },
  }),
);

const lodge = button('closed', 'open', 'other')
  .with({ size: [200, 230], flow: 'stack', look: 'none' })
  .containing({
    light: picture('glow', { size: [260, 260], pin: 'center', tint: 'gold', shownIn: ['open'], motion: 'pulse' }),
    hut: thing('hut', 160, { pin: 'top', motion: 'float', movesIn: ['closed'] }),
    plate: row(
      { look: 'pill', size: [176, 46], pin: 'bottom', shownIn: ['open', 'other'] },
      { prize_txt: text('1,000', { size: [150, 36], fontSize: 27, color: 'gold' }) },
    ),
  });

export const bonusScene = scene({
  path: 'slot/lodges/scene.object',
  root: 'control',
  size: reelsBox.size,
  states: { Hide: 0, Show: 300 },
  nodes: {
    ground: picture('window', { size: reelsBox.size, at: [0, 0] }),
    head: heading('PICK A LODGE').with({ pin: 'top', at: [0, 10] }),
    hint: label("One of them may hide one of this machine's pots", { pin: 'top', at: [0, 82], fontSize: 22 }),
    lodges: row({ size: [690, 240], at: [30, 130], gap: 24 }, { huts: series('lodge_{0}', 3, lodge) }),
  },
});
