import { Signal } from '#core/signals/Signal';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { type LocatedEvent, LongTouchEvent, TouchEvent } from '#engine/nodes/events';
import { TouchableNode } from '#engine/nodes/TouchableNode';
import type { Game } from '#engine/scene/Game';

/** Lies over the reels. It hears touches and lets them through, and it carries the cheat of the next spin. */
export class TouchArea extends TouchableNode {
  readonly reelTouched = new Signal<[reel: number]>();
  readonly longTouch = new Signal();
  /** The name of an `ApiRequestCheat`, or of a cheat of the machine service. */
  lastCheat: string | undefined;

  constructor(
    game: Game,
    private readonly reelCount: number,
  ) {
    super(game);
    this.id = 'touch_area';
    this.acceptTouch = false;
    this.hoverPointerType = this.normalPointerType;
    this.touchEvent.add(this.onGesture, this);
  }

  /** A cheat counts for one spin. */
  takeCheat() {
    const cheat = this.lastCheat;
    this.lastCheat = undefined;
    return cheat;
  }

  private onGesture(_sender: AbstractNode, event: LocatedEvent) {
    if (event instanceof LongTouchEvent) return this.longTouch.emit();
    if (!(event instanceof TouchEvent)) return;
    const { x, width } = this.boundingRect;
    this.reelTouched.emit(Math.floor(((this.calculateWorldToLocal(event.location).x - x) / width) * this.reelCount));
  }
}
