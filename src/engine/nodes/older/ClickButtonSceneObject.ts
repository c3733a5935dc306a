import { Signal } from '#core/signals/Signal';
import { type AbstractTouchEvent, BeginTouchEvent, EndTouchEvent, MoveTouchEvent } from '../events';
import { ContainerSceneObject } from './ContainerSceneObject';

/** The button of the older scenes. */
export class ClickButtonSceneObject extends ContainerSceneObject {
  override isTouchable = true;
  readonly clicked = new Signal();
  down = false;

  doClick() {
    this.clicked.emit();
  }

  protected override onTouch(event: AbstractTouchEvent) {
    const isInside = this.hitTest(event.location, event);
    const isClick = event instanceof EndTouchEvent && this.down && isInside;
    this.down = event instanceof BeginTouchEvent || (event instanceof MoveTouchEvent && isInside);
    if (isClick) this.doClick();
    super.onTouch(event);
  }

  protected override onDisposing(disposing: boolean) {
    this.clicked.clear();
    super.onDisposing(disposing);
  }
}
