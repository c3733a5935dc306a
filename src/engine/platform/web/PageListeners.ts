export enum EventType {
  MOUSE_UP = 'mouseup',
  MOUSE_DOWN = 'mousedown',
  MOUSE_MOVE = 'mousemove',
  MOUSE_LEAVE = 'mouseleave',
  MOUSE_ENTER = 'mouseenter',
  MOUSE_OUT = 'mouseout',
  MOUSE_WHEEL = 'mousewheel',
  DOM_MOUSE_SCROLL = 'DOMMouseScroll',
  KEY_PRESS = 'keypress',
  KEY_DOWN = 'keydown',
  FOCUS = 'focus',
  BLUR = 'blur',
  TOUCH_START = 'touchstart',
  TOUCH_END = 'touchend',
  TOUCH_MOVE = 'touchmove',
  TOUCH_CANCEL = 'touchcancel',
}

type Target = Pick<EventTarget, 'addEventListener' | 'removeEventListener'>;

/** Listeners on the page that end together. */
export class PageListeners {
  private readonly removers: (() => void)[] = [];

  add<E extends Event = Event>(target: Target, type: string, listener: (event: E) => void, capture = false) {
    // Not passive, since the game keeps the page from scrolling and zooming.
    target.addEventListener(type, listener as EventListener, { passive: false, capture });
    this.removers.push(() => target.removeEventListener(type, listener as EventListener, { capture }));
  }

  removeAll() {
    for (const remove of this.removers.splice(0)) remove();
  }
}
