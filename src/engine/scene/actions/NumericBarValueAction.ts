import { AnimateNumberAction } from './AnimatePropertyAction';

export interface INumericBar {
  numeric: number;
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
    return new NumericBarValueAction(bar, bar.numeric, end, duration);
  }

  protected setValue(value: number) {
    this.bar.numeric = value;
  }
}

export class AnimateProgressBarValueAction extends NumericBarValueAction {}
