import { label, type NodeContracts, picture, scene, states, text, timed } from '#engine/scene/contract';
import { thing, turningRays } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import {
  freeSpinsReTriggerScene,
  freeSpinsStartScene,
  spinsWonPopup,
} from '../../framework/components/popups/Features.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { overReels } from '../../framework/screen/scene/Slot.scene';
import { respinFactors, Slot367IconsConfig } from './Slot367Config';

const { cashIconIds, emptyIconId } = new Slot367IconsConfig();
export const slot367Icons = featureIconsScene({ cash: cashIconIds, empty: [emptyIconId] });
export const slot367PotNames = ['mini', 'minor', 'major'];

const card = [104, 158] as const;
const full = 6;
const steps = [0, 1, 2, 3, 4, 5, full];

/** A flower that grows in its pot. The fairy comes when it blossoms. */
const pot = (side: string, flower: string, factor: number, place: number): NodeContracts => ({
  [`${side}_pot`]: timed(
    Object.fromEntries(
      steps.flatMap((step) => [
        [`pot_${step}`, 400],
        [`pot_${step}_slap`, 500],
      ]),
    ),
    {
      nodes: {
        card: picture('window', { size: card, at: [0, 0] }),
        rays: turningRays(190, { at: [0, -26], shownIn: [`pot_${full}`] }),
        jar: thing('amphora', 46, { at: [29, 64] }),
        ...Object.fromEntries(
          steps.map((step) => {
            const side = 20 + 7 * step;
            const looks = { at: [52 - side / 2, 74 - side], shownIn: [`pot_${step}`, `pot_${step}_slap`] } as const;
            return [
              `flower ${step}`,
              thing(flower, side, { ...looks, motion: 'shake', movesIn: [`pot_${step}_slap`] }),
            ];
          }),
        ),
        [`${side}_txt`]: text('0', { size: [92, 22], at: [6, 108], fontSize: 18 }),
        words: label(`PAYS x${factor}`, { size: [92, 24], at: [6, 130], fontSize: 18, color: 'gold' }),
      },
    },
  ).with({ size: card, at: [962, 158 + 164 * place], briefly: steps.map((step) => `pot_${step}_slap`) }),
  [`${side}_lion`]: timed(
    { default: 200, awake: 500 },
    { nodes: { fairy: thing('fairy', 64, { at: [0, 0], shownIn: ['awake'], motion: ['springIn', 'float'] }) } },
  ).with({ size: [64, 64], at: [1006, 138 + 164 * place] }),
});

export const slot367Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot367PotNames),
    icons1: overReels,
    anim_icons1: overReels,
    ...pot('left', 'tulip', respinFactors[1]!, 0),
    ...pot('right', 'cherry blossom', respinFactors[2]!, 1),
    ...infoTooltip('Coins water two flowers. Six coins stick and start re-spins, which the open flowers multiply!', {
      about: 'tulip',
    }),
  },
});

const multipliers = ['x1', 'x2', 'x3'];
const multiplier = states(
  multipliers,
  Object.fromEntries(
    // The usual pay needs no words.
    multipliers
      .slice(1)
      .map((words) => [
        `factor ${words}`,
        picture({ words }, { size: [130, 84], pin: 'center', shownIn: [words], motion: 'pulse' }),
      ]),
  ),
).with({ size: [130, 84], pin: 'center', at: [300, 76], flow: 'stack' });

export const slot367StartScene = scene({ path: freeSpinsStartScene.path, nodes: { multiplier } });
export const slot367ReTriggerScene = scene({ path: freeSpinsReTriggerScene.path, nodes: { multiplier } });

const reSpins = spinsWonPopup(
  'slot/popups/re_spins/{0}.object',
  'RE-SPINS',
  're-spins',
  respinFactors.map((_, mode) => `mode_${mode}`),
);
export const respinPopupNames = ['plain', 'left', 'right', 'both'];
export const slot367ReSpinsStartScene = scene({
  ...reSpins,
  args: respinPopupNames,
  nodes: {
    ...reSpins.nodes,
    ...Object.fromEntries(
      respinFactors
        .slice(1)
        .map((factor, index) => [
          `factor ${factor}`,
          picture(
            { words: `ALL COINS x${factor}` },
            { size: [420, 70], pin: 'center', at: [0, -182], shownIn: [`mode_${index + 1}`] },
          ),
        ]),
    ),
  },
});
