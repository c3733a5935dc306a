import { button, column, label, type NodeContracts, row, states, text } from '#engine/scene/contract';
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
  /** One line at the upper edge of the reels, which leaves their symbols in sight. */
  readonly isLow?: boolean;
  /** Two long lines in this place, where the usual one would hide what they tell of. */
  readonly at?: readonly [x: number, y: number];
  /** Words before the bet that `DefaultTooltipComponent` sets. */
  readonly denomination?: string;
}

const threeLines = {
  size: [460, 116],
  at: [490, 120],
  side: 72,
  rule: { size: [340, 92], fontSize: 21, lines: 3 },
} as const;
const twoLines = {
  size: [640, 72],
  at: [248, 120],
  side: 52,
  rule: { size: [540, 56], fontSize: 20, lines: 2 },
} as const;
const oneLine = { size: [560, 46], at: [288, 104], side: 30, rule: { size: [490, 28], fontSize: 19 } } as const;

const shown = ['show', 'show_tooltip', 'show_without_mega'];

const denominationRow = (words: string) =>
  row(
    { gap: 8, padding: 0 },
    {
      'words of the bet': label(words, { size: [226, 28], fontSize: 20 }),
      denomination_txt: text('2,000', { size: [100, 28], fontSize: 22, color: 'gold' }),
    },
  );

/** For the machine's "slot/scene.object": the button at the lower right of the reels, and the tooltip that it opens. */
export function infoTooltip(words: string, options: TooltipOptions = {}): NodeContracts {
  const {
    tooltipId = 'tooltip',
    buttonId = 'btn_info',
    buttonStates = [],
    about = 'light bulb',
    place = 0,
    denomination,
    isLow,
    at,
  } = options;
  const { size, side, rule, ...shape } = isLow ? oneLine : at ? twoLines : threeLines;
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
          about: thing(about, side),
          words: denomination
            ? column(
                { gap: 2, padding: 0 },
                { rule: label(words, { size: [340, 56], fontSize: 20, lines: 2 }), bet: denominationRow(denomination) },
              )
            : label(words, rule),
        },
      ),
    }).with({ size, at: at ?? shape.at }),
  };
}
