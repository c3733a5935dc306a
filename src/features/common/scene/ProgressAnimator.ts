import { Animator } from '#engine/scene/actions/Animator';
import type { IFramePulse } from '#engine/scene/IFramePulse';

const duration = 500;

/** Moves a bar smoothly. A new target is approached from the value that was shown last. */
export class ProgressAnimator {
  private previousProgress = 0;
  private animator: Animator | undefined;

  constructor(
    private readonly progressSetter: (progress: number) => void,
    private readonly framePulse: IFramePulse,
  ) {}

  setProgress(target: number) {
    this.animator?.dispose();
    this.animator = new Animator(this.framePulse);
    this.animator.linearInterpolation(duration, this.previousProgress, target, (value) => this.animateProgress(value));
  }

  animateProgress(value: number) {
    this.progressSetter(value);
    this.previousProgress = value;
  }

  dispose() {
    this.animator?.dispose();
  }
}
