import type { Vector2D } from '../graphics/math/Vector2D';
import type { Touch } from '../input/Touch';

export enum EventFlags {
  Accepted = 1,
  Captured = 2,
}

/** Travels through a tree of nodes, each of which may take it. Once it is captured, nothing changes it any more. */
export class Event {
  accepter: object | undefined;
  private flags = 0;

  get isAccepted() {
    return (this.flags & EventFlags.Accepted) !== 0;
  }

  get isCaptured() {
    return (this.flags & EventFlags.Captured) !== 0;
  }

  accept(accepter = this.accepter) {
    if (this.isCaptured) return;
    this.flags |= EventFlags.Accepted;
    this.accepter = accepter;
  }

  capture(accepter: object) {
    if (this.isCaptured) return;
    this.flags = EventFlags.Accepted | EventFlags.Captured;
    this.accepter = accepter;
  }

  /** Gives it back, so that the nodes beneath are asked. */
  ignore() {
    if (!this.isCaptured) this.flags &= ~EventFlags.Accepted;
  }
}

/** Concerns the nodes at one point, in the coordinates of the scene. */
export abstract class LocatedEvent extends Event {
  constructor(readonly location: Vector2D) {
    super();
  }
}

/** One of the four steps of a touch. */
export abstract class AbstractTouchEvent extends LocatedEvent {
  /** `origin` is the touch with which it all began. */
  constructor(
    readonly touch: Touch,
    readonly origin = touch,
  ) {
    super(touch.location);
  }
}
export class BeginTouchEvent extends AbstractTouchEvent {}
export class MoveTouchEvent extends AbstractTouchEvent {
  get moveTouch() {
    return this.touch;
  }
}
export class EndTouchEvent extends AbstractTouchEvent {
  get upTouch() {
    return this.touch;
  }
}
export class CancelTouchEvent extends AbstractTouchEvent {}

/** What a touch has turned out to be. It is sent to the place where the touch began, before its end. */
export abstract class GestureEvent extends LocatedEvent {
  constructor(readonly touch: Touch) {
    super(touch.location);
  }
}
/** A tap. */
export class TouchEvent extends GestureEvent {}
export class LongTouchEvent extends GestureEvent {}

export enum SwipeDirection {
  Left,
  Right,
  Up,
  Down,
}
export class SwipeEvent extends GestureEvent {
  constructor(
    touch: Touch,
    readonly direction: SwipeDirection,
  ) {
    super(touch);
  }
}

/** The mouse has moved without a button held. */
export class PointerEvent extends LocatedEvent {
  constructor(readonly touch: Touch) {
    super(touch.location);
  }
}
export class HoverEvent extends Event {
  constructor(readonly isHovered: boolean) {
    super();
  }
}
export class MouseWheelEvent extends LocatedEvent {
  /**
   * `delta` is in pixels, positive downwards, or to the right for a push across a touch pad. `time` is the moment of the
   * step, in milliseconds; a busy page hears of it later.
   */
  constructor(
    location: Vector2D,
    readonly delta: number,
    readonly isAcross = false,
    readonly time = Date.now(),
  ) {
    super(location);
  }
}

/** A named event for state machines and event filters. */
export class ParamEvent extends Event {
  constructor(readonly param: string) {
    super();
  }
}

/** Tells a state machine that a node has raised one of its signals. */
export class SignalEvent extends Event {
  constructor(
    readonly sender: object,
    readonly name: string,
  ) {
    super();
  }
}
export class ParameterSignalEvent<T = unknown> extends SignalEvent {
  constructor(
    sender: object,
    name: string,
    readonly param: T,
  ) {
    super(sender, name);
  }
}
