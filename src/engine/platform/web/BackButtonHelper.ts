import { Signal } from '#core/signals/Signal';
import { backButtonEvent, type KeyEvent } from '../../input/KeyEvent';
import { EventType, PageListeners } from './PageListeners';

/**
 * Hears the back button of a phone's browser, by an entry of its own in the page's history. That entry is laid anew
 * with each touch, so a second press in a row leaves the page.
 */
export class BackButtonHelper {
  readonly pressed = new Signal<[event: KeyEvent]>();
  private readonly listeners = new PageListeners();
  private hasEntry = false;

  constructor() {
    this.listeners.add(window, EventType.TOUCH_END, () => {
      if (!this.hasEntry) history.pushState(history.state, '');
      this.hasEntry = true;
    });
    this.listeners.add(window, 'popstate', () => {
      if (this.hasEntry) this.pressed.emit(backButtonEvent());
      this.hasEntry = false;
    });
  }

  dispose() {
    this.listeners.removeAll();
    this.pressed.clear();
  }
}
