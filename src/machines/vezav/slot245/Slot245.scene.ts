import {
  column,
  label,
  type NodeContracts,
  picture,
  row,
  scene,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { counterPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene, iconPrice } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { overReels, reelsBox, reelSets } from '../../framework/screen/scene/Slot.scene';

/** By icon, the state in which its coin falls. */
export const coinStates = { 16: 'copper', 17: 'silver', 18: 'gold', 19: 'gems' };
export const emptyIcon = 52;
export const slot245JackpotNames = ['mini', 'minor', 'major', 'grand'];

export const slot245Icons = featureIconsScene({
  cash: Object.keys(coinStates).map(Number),
  ids: [emptyIcon],
  empty: [emptyIcon],
});

const cell = { size: [150, 132], at: [0, 0] } as const;
const whole = { size: reelsBox.size, at: [0, 0] } as const;
const holders = Object.entries(reelSets([reelsBox, reelsBox])).filter(([key]) => !key.startsWith('reelBacks'));

const link = (name: string, id: number): NodeContracts => ({
  [`link_${id}`]: states(['default', 'lit', 'win'], {
    [`light of ${name}`]: picture('tile', { size: [400, 52], at: [0, 0], tint: 'gold', shownIn: ['lit', 'win'] }),
    [`row of ${name}`]: row(
      { size: [400, 52], at: [0, 0], gap: 10, padding: 0 },
      {
        [`name of ${name}`]: label(name.toUpperCase(), { size: [100, 34], fontSize: 24 }),
        [`amount of ${name}`]: text('1,000', { id: 'link_txt', size: [170, 38], fontSize: 28, color: 'gold' }),
        [`factor of ${name}`]: text('x1', { id: 'factor_txt', size: [70, 38], fontSize: 28 }),
      },
    ),
  }).with({ size: [400, 52] }),
});

export const slot245Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot245JackpotNames),
    // The reels of the re-spins cover the regular ones.
    respin_slot: states(['hide', 'show'], {
      respinCard: picture({ of: 'machine card' }, { ...whole, shownIn: ['show'] }),
      respinBacks: picture({ of: 'machine reels' }, { ...whole, shownIn: ['show'] }),
    }).with(reelsBox),
    ...Object.fromEntries(holders),
    fallen_icons: overReels,
    respin_fallen_sound: states(['default', 'play']).with({ size: [1, 1], at: [0, 0] }),
    respin_panel: counterPanel('Re-spins', 'respin_txt', { recycle: 300, Default: 400 }),
    lock_it_link: states(['hide', 'show'], {
      board: column(
        { look: 'window', size: [460, 316], pin: 'center', gap: 4, padding: 8, shownIn: ['show'], motion: 'springIn' },
        {
          heading: label('A FULL ROW WINS A POT!', { size: [430, 34], fontSize: 25, color: 'gold' }),
          ...Object.assign({}, ...slot245JackpotNames.map(link).reverse()),
        },
      ),
    }).with({ ...reelsBox, flow: 'stack' }),
  },
});

/** A coin that lies over the reels and falls. */
export const fallenIconScene = scene({
  path: 'slot/fallen_icon/scene.object',
  root: 'control',
  ...cell,
  flow: 'stack',
  max: 15,
  states: { hide: 0, ...Object.fromEntries(Object.values(coinStates).map((state) => [state, 0])) },
  nodes: {
    // It hides what spins behind the coin.
    back: states(['covers', 'hide'], {
      'empty cell': picture({ of: 'machine cell' }, { size: [144, 132], pin: 'center', shownIn: ['covers'] }),
    }).with({ ...cell, flow: 'stack' }),
    ...Object.fromEntries(
      Object.entries(coinStates).map(([icon, state]) => [
        `coin ${icon}`,
        picture({ of: `machine symbol ${icon}` }, { size: [132, 124], pin: 'center', shownIn: [state] }),
      ]),
    ),
    price: timed(
      { default: 0, paid: 500 },
      {
        nodes: {
          plate: row({ look: 'pill', size: [128, 38], at: [0, 0] }, { price_txt: iconPrice }),
          burst: sparks({ size: [128, 38], shownIn: ['paid'] }),
        },
      },
    ).with({ size: [128, 38], at: [11, 88], briefly: ['paid'] }),
  },
});
