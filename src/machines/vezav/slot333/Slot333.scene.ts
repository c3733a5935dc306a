import { button, picture, scene, sound, states } from '#engine/scene/contract';
import { celebration } from '#engine/scene/pieces';
import { freeSpinsPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { spinsWonPopup } from '../../framework/components/popups/Features.scene';
import { infoTooltip } from '../../framework/components/tooltips/Tooltips.scene';
import { boardsNodes } from '../common/reSpins/Boards.scene';

export const slot333Chips = Array.from({ length: 14 }, (_, index) => 21 + index);
export const slot333JackpotChips = [35, 36, 37, 38];
export const slot333Pots = ['mini', 'minor', 'major', 'grand'];

export const slot333Icons = featureIconsScene({ cash: slot333Chips, sticky: slot333JackpotChips, empty: [11] });

const factors = ['x2', 'x3', 'x4'] as const;

export const slot333Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot333Pots),
    ...boardsNodes('8 coins bring a factor for all, and 13 bring dearer coins!'),
    board_factor: states(['default', ...factors], {
      factorBack: picture('circle', { size: [92, 92], at: [0, 0], tint: 'accent', shownIn: factors }),
      ...Object.fromEntries(
        factors.map((factor) => [
          `factor ${factor}`,
          picture({ words: factor }, { size: [80, 60], at: [6, 16], shownIn: [factor], motion: 'pulse' }),
        ]),
      ),
    }).with({ size: [92, 92], at: [966, 140] }),
    fs_counter: freeSpinsPanel('count_txt'),
    ...infoTooltip('Six coins open three boards. The more stay on them, the better they pay!', {
      about: 'coin',
      buttonId: 'tooltip_btn',
    }),
  },
});

const infoPopup = (name: string, words: string) =>
  spinsWonPopup(`slot/popups/respins/${name}.object`, words, 're-spins left', [], 'Go on');
export const prizesIncreaseScene = infoPopup('prizes_increase', 'DEARER COINS');
export const remainingSpinsScene = infoPopup('remaining_spins', 'MORE RE-SPINS');

export const multiplierScene = scene({
  path: 'slot/popups/respins/multiplier.object',
  root: 'screen',
  states: { default: 0, x2: 0, x3: 0, x4: 0 },
  nodes: {
    words: celebration('ALL COINS', { pin: 'center', at: [0, -90] }),
    ...Object.fromEntries(
      factors.map((factor) => [
        `times ${factor}`,
        picture(
          { words: factor },
          { size: [300, 190], pin: 'center', at: [0, 60], shownIn: [factor], motion: 'springIn' },
        ),
      ]),
    ),
    okBtn: button().with({ label: 'Go on', size: [240, 62], fontSize: 30, tint: 'go', pin: 'center', at: [0, 200] }),
    fanfare: sound(),
  },
});
