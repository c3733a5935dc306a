import { type IPoint, Vector2D } from '../../../graphics/math/Vector2D';
import type { IFramePulse, IStepper } from '../../../scene/IFramePulse';

/** Moves an offset to its target, fast at first and then ever slower. It starts at three times its mean speed. */
export class Glide implements IStepper {
  readonly target = new Vector2D();
  isRunning = false;
  private readonly from = new Vector2D();
  private readonly offset = new Vector2D();
  private duration = 0;
  private elapsed = 0;

  /** `onMove` gets the same vector each time. */
  constructor(
    private readonly pulse: IFramePulse,
    private readonly onMove: (offset: Vector2D) => void,
    private readonly onEnd: () => void,
  ) {}

  /** Without a duration or a way to go, it ends at once. */
  start(from: IPoint, to: IPoint, duration: number) {
    this.from.copyFrom(from);
    this.target.copyFrom(to);
    this.duration = this.from.equals(to) ? 0 : duration;
    this.elapsed = 0;
    if (!this.isRunning) this.pulse.add(this);
    this.isRunning = true;
    if (this.duration <= 0) this.step(0);
  }

  stop() {
    if (this.isRunning) this.pulse.remove(this);
    this.isRunning = false;
  }

  step(milliseconds: number) {
    this.elapsed += milliseconds;
    if (this.elapsed < this.duration) {
      const progress = 1 - (1 - this.elapsed / this.duration) ** 3;
      this.onMove(Vector2D.linearInterpolation(this.from, this.target, progress, this.offset));
      return;
    }
    this.stop();
    this.onMove(this.offset.copyFrom(this.target));
    if (!this.isRunning) this.onEnd();
  }
}
