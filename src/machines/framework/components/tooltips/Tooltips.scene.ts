import { button, label, type NodeContracts, row, states } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

interface TooltipOptions {
  readonly tooltipId?: string;
  readonly buttonId?: string;
  /** States of the button beside those that every button has. */
  readonly buttonStates?: readonly string[];
  /** The name of the picture beside the words. */
  readonly about?: string;
  /** A second tooltip takes the place 1, whose button stands beside the first. */
  readonly place?: number;
}

const shown = ['show', 'show_tooltip', 'show_without_mega'];

/** For the machine's "slot/scene.object": the button at the lower right of the reels, and the tooltip that it opens. */
export function infoTooltip(words: string, options: TooltipOptions = {}): NodeContracts {
  const { tooltipId = 'tooltip', buttonId = 'btn_info', buttonStates = [], about = 'light bulb', place = 0 } = options;
  const size = [460, 116] as const;
  return {
    [buttonId]: button('Up', 'Dis', ...buttonStates).with({
      label: 'i',
      size: [44, 44],
      fontSize: 26,
      at: [964 + 48 * place, 503],
    }),
    [tooltipId]: states(['hide', 'hide_tooltip', 'hide_without_mega', ...shown], {
      bubble: row(
        { look: 'window', size, at: [0, 0], gap: 10, shownIn: shown, motion: 'springIn' },
        {
          about: thing(about, 72),
          words: label(words, { size: [340, 92], fontSize: 21, lines: 3 }),
        },
      ),
    }).with({ size, at: [490, 120] }),
  };
}
