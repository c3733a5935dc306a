import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import { MathHelper } from '../../graphics/math/MathHelper';
import type { IFramePulse } from '../IFramePulse';
import type { AbstractAction } from './AbstractAction';
import { ActionExtensions } from './ActionExtensions';
import type { Tweener } from './easing';
import { type InterpolateFunction, InterpolateIntervalAction } from './InterpolateIntervalAction';

type Step<T> = (value: T) => void;

/** Hands values to a function, frame by frame, for as long as its owner lives. */
export class Animator {
  private readonly stopping = new CancellationTokenSource();
  private readonly running = new Set<AbstractAction>();

  constructor(private readonly pulse: IFramePulse) {}

  get isAnimating(): boolean {
    return this.running.size > 0;
  }

  linearInterpolation(duration: number, from: number, to: number, step: Step<number>, end?: () => unknown) {
    runAndForget(this.linearInterpolationAsync(duration, from, to, step).then(end), this, 'an animation failed');
  }

  linearInterpolationAsync(duration: number, from: number, to: number, step: Step<number>): Promise<void> {
    return this.interpolateAsync(duration, from, to, step, MathHelper.linearInterpolation);
  }

  interpolateAsync<T>(
    duration: number,
    from: T,
    to: T,
    step: Step<T>,
    interpolate: InterpolateFunction<T>,
    token?: CancellationToken,
  ): Promise<void> {
    const action = new InterpolateIntervalAction<T>().withParameters(duration, from, to, interpolate, step);
    return this.runAsync(action, token);
  }

  /** `ease` may also be a function of the unit interval alone. */
  customInterpolationAsync<T>(
    duration: number,
    from: T,
    to: T,
    step: Step<T>,
    interpolate: InterpolateFunction<T>,
    ease: Tweener,
  ): Promise<void> {
    const eased: InterpolateFunction<T> = (start, end, t, result) => interpolate(start, end, ease(t, 0, 1), result);
    return this.interpolateAsync(duration, from, to, step, eased);
  }

  /** Stops the running animations and cancels their tasks. */
  dispose() {
    this.stopping.cancel();
    this.running.clear();
  }

  private async runAsync(action: AbstractAction, token?: CancellationToken) {
    using stopping = CancellationTokenSource.createLinkedTokenSource(this.stopping.token, token);
    this.running.add(action);
    try {
      await ActionExtensions.startActionAsync(this.pulse, action, stopping.token);
    } finally {
      this.running.delete(action);
    }
  }
}
