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

  protected setValue(value: number) {
    this.bar.numeric.value = value;
  }
}
