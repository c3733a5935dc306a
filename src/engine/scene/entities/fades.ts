import { MathHelper } from '../../graphics/math/MathHelper';
import { InterpolateIntervalAction } from '../actions/InterpolateIntervalAction';
import type { GameTime } from '../GameTime';

const fadeDuration = 1000;

/** The progress of a fade, which jumps or takes one second from wherever it is. */
export class ProgressFadeRenderer {
  progress = 0;
  protected readonly action = new InterpolateIntervalAction().withParameters(
    fadeDuration,
    0,
    1,
    MathHelper.linearInterpolation,
    (value) => (this.progress = value),
  );

  onFadeIn() {
    this.onAnimateFadeIn();
    this.action.end();
  }
  onAnimateFadeIn() {
    this.animateTo(1);
  }
  onAnimateFadeOut() {
    this.animateTo(0);
  }
  /** Returns true when the fade is over. */
  onUpdate(gameTime: Pick<GameTime, 'elapsedTime'>): boolean {
    return this.action.step(Math.trunc(gameTime.elapsedTime % 1000));
  }

  protected animateTo(end: number) {
    this.action.startValue = this.progress;
    this.action.endValue = end;
    this.action.begin();
  }
}

/** Fades in only as far as `fade`. */
export class ValueProgressFadeRenderer extends ProgressFadeRenderer {
  constructor(readonly fade: number) {
    super();
    this.action.endValue = fade;
  }

  override onAnimateFadeIn() {
    this.animateTo(this.fade);
  }
}
