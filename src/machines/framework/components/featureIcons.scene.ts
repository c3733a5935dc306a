import {
  type NodeContract,
  type NodeContracts,
  type StateLengths,
  picture,
  row,
  scene,
  series,
  sound,
  sparks,
  states,
  text,
} from '#engine/scene/contract';
import { iconsScene } from '../reels/reels.scene';

export interface FeatureIcons {
  /** Further ids beside 0 to 15. */
  readonly ids?: readonly number[];
  /** These show an amount, and hide what spins behind them. */
  readonly cash?: readonly number[];
  /** These only hide what spins behind them, as icons that stick must. A wild does so anyway. */
  readonly sticky?: readonly number[];
  /** These are pale, as the empty cells of re-spins are. */
  readonly empty?: readonly number[];
  /** Further animations, with their lengths. */
  readonly states?: StateLengths;
  readonly priceTextName?: string;
}

const whole = { size: [144, 128], pin: 'center' } as const;
/** What a cash icon is worth, for the plate that lies on it. */
export const iconPrice = text('1,000', { size: [116, 34], fontSize: 28, color: 'gold' });

const pale = (nodes: NodeContracts = {}) =>
  Object.fromEntries(Object.entries(nodes).map(([key, node]) => [key, { ...node, opacity: 0.22 }]));

/** The icons of a machine whose icons land, change, stick or carry cash. It takes the place of `iconsScene`. */
export function featureIconsScene(icons: FeatureIcons = {}) {
  const { cash = [], sticky = [], priceTextName = 'price_txt' } = icons;
  const ids = [...new Set([...Array(16).keys(), ...(icons.ids ?? []), ...cash, ...sticky])];
  const plain = iconsScene(ids, { anim: 1000, anticipation: 500, transition: 600, ...icons.states });
  const flashes = { ...whole, shownIn: ['anticipation', 'transition'] } as const;

  const dress = (key: string, id: number): [string, NodeContract] => {
    const icon = plain.nodes[key]!;
    const isAnimated = icon.kind === 'control';
    const glitter = { [`${key}_glitter`]: sparks({ ...whole, shownIn: ['active'] }) };
    const price = iconPrice.with({ id: priceTextName });
    const nodes: NodeContracts = {
      ...((cash.includes(id) || sticky.includes(id)) && {
        // An animated icon leaves an edge of its golden cell in sight.
        [`${key}_back`]: picture({ of: 'machine cell' }, { ...whole, size: [144, isAnimated ? 125 : 132] }),
      }),
      ...(isAnimated && { [`${key}_flash`]: picture('glow', { ...flashes, size: [220, 200], tint: 'gold' }) }),
      ...(icons.empty?.includes(id) ? pale(icon.nodes) : icon.nodes),
      ...(isAnimated && { [`${key}_sparks`]: sparks(flashes) }),
      ...(cash.includes(id) && {
        [`${key}_coins`]: states(['inactive', 'active'], glitter).with({ ...whole, id: 'coins', flow: 'stack' }),
        [`${key}_plate`]: row({ look: 'pill', size: [128, 38], at: [11, 88] }, { [`${key}_price`]: price }),
      }),
    };
    return [key, { ...icon, nodes }];
  };
  const nodes = ids.flatMap((id) => [dress(`icon_${id}`, id), dress(`anim_${id}`, id)]);
  return scene({ ...plain, nodes: Object.fromEntries(nodes) });
}

export const landingSoundsScene = scene({
  path: 'slot/sounds.object',
  nodes: { landings: series('landing_{0}', 5, sound(), 1) },
});
