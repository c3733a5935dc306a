import {
  button,
  column,
  container,
  label,
  type NodeContracts,
  picture,
  row,
  scene,
  series,
  states,
  text,
} from '#engine/scene/contract';
import { outline, thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { progressPanel } from '../../framework/components/progress/Progress.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { slot307CashFactors } from '../common/cashIcons/multiplierModes';
import { freeSpinsWithSuper } from '../common/wins/SuperFreeSpins.scene';
import { coalIcon, jackpotNames, Slot307FreeSpinsIndicatorConfig } from './Slot307Config';

export const slot307Icons = featureIconsScene({ cash: [16, 17, 18, 19] });

const modes = [...new Slot307FreeSpinsIndicatorConfig().freeSpinModeIdIndicatorStateMapping.values()];
const indicatorStates = modes.map((mode) => `win_${mode}` as const);
const badge = { size: [190, 28], at: [0, 0] } as const;

/** Tells by how much the free spins multiply the coins. */
const factors = Object.fromEntries(
  indicatorStates.map((state, mode) => [
    `factor of ${state}`,
    row(
      { ...badge, gap: 4, shownIn: [state], motion: 'springIn' },
      {
        [`coin of ${state}`]: thing('coin', 22),
        [`words of ${state}`]: picture({ words: `Coins x${slot307CashFactors[mode]}` }, { size: [130, 24] }),
      },
    ),
  ]),
) as NodeContracts;

export const slot307Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(jackpotNames),
    ...progressPanel(coalIcon),
    fs_count: states(['default', 'static_sfs'], {
      rim: outline([776, 428], 'gold', { at: [-12, -409], shownIn: ['static_sfs'] }),
      plate: picture('pill', { ...badge, shownIn: ['static_sfs'] }),
      indicator: states(['default', ...indicatorStates], factors).with(badge),
    }).with({ size: badge.size, at: [192, 519], inFront: true }),
    ...infoTooltip('Collect coal. When the boiler is full, you win six super free spins!', {
      about: 'rock',
    }),
  },
});

export const slot307FreeSpinsScene = freeSpinsWithSuper('slot/popups/freespins/scene.object');

/** Few free spins with dear coins, or many with cheap ones. */
export const slot307ChoiceScene = scene({
  path: 'slot/popups/choose_free_spins/scene.object',
  root: 'popup',
  title: 'Choose your free spins',
  nodes: {
    choices: row(
      { gap: 12 },
      {
        cards: series(
          'card_{0}',
          4,
          container({
            spins: text('10', { fontSize: 56, color: 'gold', size: [150, 62] }),
            unit: label('free spins', { fontSize: 20, size: [150, 24] }),
            coins: column({ gap: 0, padding: 0 }, { coin: thing('coin', 76, { motion: 'float' }) }),
            factor: text('Coins x1', { fontSize: 26, size: [150, 32] }),
            chooseBtn: button().with({ size: [144, 50], fontSize: 24, tint: 'go' }),
          }).with({ look: 'card', size: [164, 300], flow: 'column', gap: 8 }),
        ),
      },
    ),
  },
});
