import { button, label, type NodeContracts, row, states, text } from '#engine/scene/contract';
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
  /** Words before the bet that `DefaultTooltipComponent` sets. */
  readonly denomination?: string;
}

/** Between the reels, whose symbols stay in sight, and the footer, beside the button. */
const bar = { size: [776, 26], at: [180, 522] } as const;
const line = { fontSize: 17, side: 24 } as const;
const shown = ['show', 'show_tooltip', 'show_without_mega'];

/** For the machine's "slot/scene.object": the button at the lower right of the reels, and the line that it opens. */
export function infoTooltip(words: string, options: TooltipOptions = {}): NodeContracts {
  const {
    tooltipId = 'tooltip',
    buttonId = 'btn_info',
    buttonStates = [],
    about = 'light bulb',
    place = 0,
    denomination,
  } = options;
  const { fontSize, side } = line;
  // A short line leaves the frame below the reels in sight.
  const width = denomination ? bar.size[0] : Math.min(bar.size[0], 8 * words.length + 80);
  const bet = denomination && {
    'words of the bet': label(denomination, { size: [176, side], fontSize }),
    denomination_txt: text('2,000', { size: [64, side], fontSize, color: 'gold' }),
  };
  return {
    [buttonId]: button('Up', 'Dis', ...buttonStates).with({
      label: 'i',
      size: [44, 44],
      fontSize: 26,
      at: [964 + 48 * place, 503],
    }),
    [tooltipId]: states(['hide', 'hide_tooltip', 'hide_without_mega', ...shown], {
      bubble: row(
        {
          look: 'pill',
          size: [width, bar.size[1]],
          pin: 'center',
          gap: 6,
          padding: 0,
          isJoined: !bet,
          shownIn: shown,
          motion: 'springIn',
        },
        {
          about: thing(about, side),
          words: label(words, { size: [bet ? 480 : width - 52, side], fontSize }),
          ...bet,
        },
      ),
    }).with(bar),
  };
}
