import { withThousandsSeparators } from './FormatUtil';

/** Writes numbers with separators and as many decimals as the first number in its pattern says: "N2". */
export class NumberPatternFormatter {
  private readonly decimals: number;

  constructor(pattern: string) {
    this.decimals = Number(/\d+/.exec(pattern)?.[0] ?? 0);
  }

  /** Formats a number. A text that is no number is returned without its commas. */
  applyFormat(value: number | string): string {
    const text = String(value).replaceAll(',', '');
    const number = Number.parseFloat(text);
    if (Number.isNaN(number)) return text;
    const scale = 10 ** this.decimals;
    const shown = this.decimals ? Math.round(number * scale) / scale : Math.trunc(number);
    return withThousandsSeparators(shown.toFixed(this.decimals));
  }
}
