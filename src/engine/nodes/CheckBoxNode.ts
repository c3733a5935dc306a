import { AbstractButtonNode } from './AbstractButtonNode';
import { type AbstractTouchEvent, BeginTouchEvent, EndTouchEvent, MoveTouchEvent } from './events';
import { TouchableState } from './TouchableNode';

/** A button that stays down until it is clicked again. */
export class CheckBoxNode<S extends string = string> extends AbstractButtonNode<S> {
  /** Whether it holds the present touch, which it does when that began on it. */
  captureTouch = false;

  protected override onTouch(event: AbstractTouchEvent) {
    const isClick = event instanceof EndTouchEvent && this.captureTouch && this.hitTest(event.upTouch.location, event);
    if (!(event instanceof MoveTouchEvent)) this.captureTouch = event instanceof BeginTouchEvent;
    if (isClick) {
      this.checked = !this.checked;
      this.doClick();
    }
    event.accept(this);
  }

  protected override onStateChanged(bit: TouchableState) {
    // Disabled under the finger, it would never hear of the end of the touch.
    if (bit === TouchableState.Disabled) this.captureTouch = false;
    super.onStateChanged(bit);
  }
}
