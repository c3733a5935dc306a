import { Signal } from '#core/signals/Signal';
import type { IPoint, Vector2D } from '../../../graphics/math/Vector2D';
import type { IFramePulse } from '../../../scene/IFramePulse';
import { Glide } from './Glide';

/** Something that moves the content of a scroll area. */
export abstract class OffsetSource {
  /** With the new content offset, in a vector that is used again. */
  readonly changePosition = new Signal<[offset: Vector2D]>();
  readonly scrollFinished = new Signal();

  /** Leaves the content where it is, without `scrollFinished`. */
  abstract cancel(): void;

  protected onChangePosition(offset: Vector2D) {
    this.changePosition.emit(offset);
  }

  protected onScrollFinished() {
    this.scrollFinished.emit();
  }

  protected createGlide(pulse: IFramePulse) {
    return new Glide(pulse, this.onChangePosition.bind(this), this.onScrollFinished.bind(this));
  }
}

/** Takes the content to the offset that code asks for. */
export abstract class ScrollToBehavior extends OffsetSource {
  abstract begin(from: Vector2D, to: Vector2D): void;
}

export class DefaultScrollToBehavior extends ScrollToBehavior {
  scrollToDuration = 350;
  private readonly glide: Glide;

  constructor(pulse: IFramePulse) {
    super();
    this.glide = this.createGlide(pulse);
  }

  begin(from: IPoint, to: IPoint) {
    this.glide.start(from, to, this.scrollToDuration);
  }

  cancel() {
    this.glide.stop();
  }
}
