import { ColorTools } from '../../graphics/math/ColorTools';
import { MathHelper } from '../../graphics/math/MathHelper';
import { AnimateNumberAction } from './AnimatePropertyAction';

/** Fades a colour between two opacities from 0 to 1. */
export class AlphaAction extends AnimateNumberAction {
  constructor(
    private readonly model: { color: number },
    start: number,
    end: number,
    duration: number,
    private readonly interpolate: (from: number, to: number, amount: number) => number = MathHelper.linearInterpolation,
  ) {
    super(start, end, duration);
  }

  protected override getNewValue(elapsed: number): number {
    return this.interpolate(this.startValue, this.endValue, this.progressAt(elapsed));
  }

  protected setValue(opacity: number) {
    this.model.color = ColorTools.withAlpha(this.model.color, MathHelper.clamp(Math.round(255 * opacity), 0, 255));
  }
}
