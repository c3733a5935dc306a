import { TypeExtensions } from '../../text/TypeExtensions';
import { AnimateNumberAction } from './AnimatePropertyAction';

export interface ITextHolder {
  text: string;
}

/** Counts the number in one or several texts up or down. Without a start it begins at the number that is shown. */
export class CountingTextAction extends AnimateNumberAction {
  protected readonly textNodes: readonly ITextHolder[];
  private readonly startsAtShown: boolean;
  private shown = NaN;

  constructor(
    textNodes: ITextHolder | readonly ITextHolder[],
    start: number | undefined,
    end: number,
    duration: number,
    private readonly format: (value: number) => string = (value) => TypeExtensions.toCommaSeparatedString(value),
  ) {
    super(start ?? 0, end, duration);
    this.textNodes = 'text' in textNodes ? [textNodes] : textNodes;
    this.startsAtShown = start === undefined;
  }

  override begin() {
    if (this.startsAtShown) this.startValue = numberIn(this.textNodes[0]?.text ?? '');
    this.shown = NaN;
    super.begin();
  }

  protected override getNewValue(elapsed: number): number {
    return this.startValue + Math.trunc((this.delta * elapsed) / this.durationInMilliseconds);
  }

  protected setValue(value: number) {
    if (value === this.shown) return;
    this.shown = value;
    const text = this.format(value);
    for (const node of this.textNodes) node.text = text;
  }
}

const powersOfTen: Readonly<Record<string, number>> = { K: 3, M: 6, B: 9, T: 12 };

/** Returns the first number in a text like "WIN 1,250" or "1.2M", or 0 when it has none. */
function numberIn(text: string): number {
  const [, digits = '0', suffix = ''] = /(-?\d+(?:\.\d+)?)([KMBT]\b)?/.exec(text.replaceAll(',', '')) ?? [];
  return Number(`${digits}e${powersOfTen[suffix] ?? 0}`);
}
