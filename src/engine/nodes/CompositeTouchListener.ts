import type { Touch } from '../input/Touch';

/** `origin` is the touch with which the gesture began. */
export interface ITouchListener {
  begin(touch: Touch): void;
  move(touch: Touch, origin: Touch): void;
  end(touch: Touch, origin: Touch): void;
  cancel(touch: Touch): void;
}

/** Hands each call to all its listeners, also to one that is added during the call. */
export class CompositeTouchListener implements ITouchListener {
  constructor(readonly touchListeners: ITouchListener[] = []) {}

  begin(touch: Touch) {
    for (const listener of this.touchListeners) listener.begin(touch);
  }

  move(touch: Touch, origin: Touch) {
    for (const listener of this.touchListeners) listener.move(touch, origin);
  }

  end(touch: Touch, origin: Touch) {
    for (const listener of this.touchListeners) listener.end(touch, origin);
  }

  cancel(touch: Touch) {
    for (const listener of this.touchListeners) listener.cancel(touch);
  }
}
