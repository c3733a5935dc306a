import { button, column, container, holder, label, type NodeContracts, row, scene, text } from '#engine/scene/contract';
import { heading, outline, thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { winPopup } from '../../framework/components/popups/Features.scene';
import { accumulator } from '../../framework/components/progress/Progress.scene';
import { switchedBackground } from '../../framework/components/switchers/Backgrounds.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { freeSpinsWithSuper } from '../common/wins/SuperFreeSpins.scene';
import { chestIconId, onAllEngines } from './Slot315Config';

export const slot315Icons = featureIconsScene({
  ids: [1, 2, 3, 4, 5, 6, 7, 8, 9, chestIconId].flatMap((icon) => onAllEngines(icon)),
});

const [left, top] = reelsBox.at;
const iconsOf = (engine: number, reel: number, reelCount: number) => {
  const place = { size: [150 * reelCount, reelsBox.size[1]], at: [left + 150 * reel, top] } as const;
  return { [`icons${engine}`]: holder(0, 0).with(place), [`anim_icons${engine}`]: holder(0, 0).with(place) };
};
const lineHolders = [0, 1, 2].map((engine): [string, NodeContracts[string]] => [
  `lines_holder_${engine}`,
  holder(...reelsBox.size).with({ size: reelsBox.size, at: [0, 0] }),
]);

export const slot315Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    background: switchedBackground('bg', ['bg_0'], ['bg_1']),
    lines: container(Object.fromEntries(lineHolders)).with(reelsBox),
    ...iconsOf(0, 0, 2),
    ...iconsOf(1, 2, 1),
    ...iconsOf(2, 3, 2),
    smallReelRim: outline([154, 408], 'gold', { at: [left + 298, top - 6] }),
    ...accumulator(0, { of: 'treasure chest', words: 'SUPER' }),
    chests_txt: text('0 / 8', { size: [92, 26], at: [968, 310], fontSize: 22, color: 'gold' }),
  },
});

export const slot315FreeSpinsScene = freeSpinsWithSuper('slot/popups/freespins/scene.object');

const prize = <const N extends NodeContracts>(of: string, words: string, amounts: N) =>
  column({ look: 'card', size: [210, 230], gap: 8 }, {
    [`art of ${words}`]: thing(of, 96, { motion: 'float' }),
    [`name of ${words}`]: label(words, { fontSize: 22, size: [190, 30] }),
    ...amounts,
  } as unknown as N);
const count = text('10', { fontSize: 44, color: 'gold', size: [180, 52] });
const coins = text('1,000', { fontSize: 24, color: 'gold', size: [84, 32] });

export const scatterGameScene = scene({
  path: 'slot/popups/scatter_game/scene.object',
  root: 'screen',
  states: { default: 0 },
  nodes: {
    window: column(
      { look: 'window', size: [760, 410], pin: 'center', gap: 22, padding: 40 },
      {
        words: heading('What is in the safe?', 560),
        prizes: row(
          { gap: 18 },
          {
            free: prize('machine emblem', 'Free spins', { freeSpinsTxt: count }),
            super: prize('treasure chest', 'Super spins', { superSpinsTxt: count }),
            coins: prize('money bag', 'Coins', {
              range: row({ gap: 4 }, { minTxt: coins, to: label('to', { fontSize: 18 }), maxTxt: coins }),
            }),
          },
        ),
        okBtn: button().with({ label: 'Open it', size: [240, 62], fontSize: 30, tint: 'go' }),
      },
    ),
  },
});
export const coinsWinScene = winPopup('slot/popups/coins_win/scene.object', 'COINS');
