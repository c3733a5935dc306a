import { AnimateNumberAction } from './AnimatePropertyAction';

export interface INumericBar {
  readonly numeric: { value: number };
}

export class NumericBarValueAction extends AnimateNumberAction {
  constructor(
    private readonly bar: INumericBar,
    start: number,
    end: number,
    duration: number,
  ) {
    super(start, end, duration);
  }

  static fromCurrent(bar: INumericBar, end: number, duration: number) {
    return new NumericBarValueAction(bar, bar.numeric.value, end, duration);
  }

  protected setValue(value: number) {
    this.bar.numeric.value = value;
  }
}

export class AnimateProgressBarValueAction extends NumericBarValueAction {}
