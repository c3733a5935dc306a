import { Signal } from '#core/signals/Signal';
import { Vector2D } from '../../../graphics/math/Vector2D';
import type { Touch } from '../../../input/Touch';

/** Tells the taps on a scroll area from its drags. */
export abstract class TapBehaviour {
  /** How far a touch may move and still be a tap. */
  threshold = 0;
  readonly pointTouch = new Signal<[touch: Touch]>();
  readonly pointTouchUp = new Signal<[touch: Touch]>();

  abstract onDown(touch: Touch): void;
  abstract onMove(touch: Touch, origin: Touch): void;
  abstract onUp(touch: Touch): void;
  abstract onCancel(touch: Touch): void;
}

export class DefaultTapBehaviour extends TapBehaviour {
  private isTap = false;

  onDown(touch: Touch) {
    this.isTap = true;
    this.pointTouch.emit(touch);
  }

  onMove(touch: Touch, origin: Touch) {
    if (Vector2D.distance(touch.location, origin.location) > this.threshold) this.isTap = false;
  }

  onUp(touch: Touch) {
    const { isTap } = this;
    this.isTap = false;
    if (isTap) this.pointTouchUp.emit(touch);
  }

  onCancel() {
    this.isTap = false;
  }
}
