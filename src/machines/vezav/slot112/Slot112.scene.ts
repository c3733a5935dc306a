import {
  label,
  type NodeContract,
  type NodeContracts,
  picture,
  row,
  scene,
  states,
  text,
} from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { bigIconsNodes } from '../../framework/components/bigIcons/BigIcon.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { progressPanel } from '../../framework/components/progress/Progress.scene';
import { reelsBox, reelSets } from '../../framework/screen/scene/Slot.scene';

const plain = featureIconsScene({ sticky: [13] });
/** Free spins change the ground of the icons up to this one. The key and the re-spins always have it. */
const lastChangingIcon = 10;

const withGround = ([key, icon]: [string, NodeContract]) => {
  if (!key.startsWith('icon_')) return [key, icon];
  const isChanging = Number(key.slice('icon_'.length)) <= lastChangingIcon;
  const ground = picture('tile', {
    size: [144, 128],
    pin: 'center',
    tint: 'gold',
    opacity: 0.35,
    ...(isChanging && { shownIn: ['fs'] }),
  });
  const back = icon.nodes?.[`${key}_back`];
  const nodes = { ...(back && { [`${key}_back`]: back }), ground, ...icon.nodes };
  return [key, states(['reel', 'fs'], nodes).with({ size: icon.size, at: [0, 0], flow: 'stack' })];
};

export const slot112Icons = scene({
  ...plain,
  nodes: Object.fromEntries(Object.entries<NodeContract>(plain.nodes).map(withGround)) as NodeContracts,
});

const [left, top] = reelsBox.at;
const quarters = [0, 1, 2, 3].map(
  (index) => ({ size: [367, 192], at: [left + 383 * (index % 2), top + 204 * Math.floor(index / 2)] }) as const,
);
// The last engine is never seen, so it has no backs.
const { reelBacks4: _unseen, ...sets } = reelSets([...quarters, reelsBox], 'icons_holder_{0}');

export const slot112Scene = scene({
  path: 'slot/scene.object',
  nodes: { ...sets, ...bigIconsNodes, ...progressPanel(12) },
});

export const footerIndicatorScene = scene({
  path: 'slot/footer_fs_indicator.object',
  root: 'control',
  size: [236, 36],
  states: { hide: 0, show: 0 },
  nodes: {
    plate: row(
      { look: 'pill', size: [236, 36], gap: 6, padding: 0, pin: 'center', shownIn: ['show'] },
      {
        gem: thing('gem stone', 28),
        words: label('Free spins left', { fontSize: 18, size: [132, 26] }),
        countTxt: text('6', { size: [36, 30], fontSize: 24, color: 'gold' }),
      },
    ),
  },
});
