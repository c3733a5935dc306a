import { callGuarded, type EventDispatcher } from './EventDispatcher';
import { EventStub, KeyEventStub, MouseEventStub } from './events';
import { logRefusal } from './log';
import type { NativeEnvelope } from './NativeEnvelope';
import { PointerAction, type ShellCallbacks } from './shell';

/** Turns the touches of one finger at a time into mouse events of the game view. */
export function touchCallbacks(
  window: EventDispatcher,
  document: EventDispatcher,
  native: NativeEnvelope,
): Pick<ShellCallbacks, '__nativeMouseEvent'> {
  let active: { readonly pointerId: number } | undefined;
  // A finger that is down when the application leaves is never lifted, and would lock out all others.
  document.addEventListener('onAppPaused', () => {
    active = undefined;
    window.dispatchEvent(new EventStub('blur'));
  });
  return {
    __nativeMouseEvent(kind, x, y, pointerId) {
      if (!Object.values(PointerAction).includes(kind) || !Number.isFinite(x) || !Number.isFinite(y)) {
        return logRefusal('a touch', [kind, x, y]);
      }
      const view = native.getGameView();
      const send = (type: string) => view.dispatchEvent(new MouseEventStub(type, view, x, y));
      const isActive = !!active && active.pointerId === pointerId;
      if (kind === PointerAction.Down && !active) {
        active = { pointerId };
        send('mousedown');
      } else if (kind === PointerAction.Up && isActive) {
        active = undefined;
        send('mouseup');
      } else if (kind === PointerAction.Move && isActive) {
        send('mousemove');
      }
    },
  };
}

export function keyCallbacks(window: EventDispatcher, native: NativeEnvelope) {
  const send = (type: string, keyCode = 0, charCode = 0) => {
    if (!Number.isInteger(keyCode) || !Number.isInteger(charCode)) return logRefusal('a key without a code', type);
    window.dispatchEvent(new KeyEventStub(type, keyCode, charCode));
  };
  return {
    __onKeyDown: (keyCode, charCode) => send('keydown', keyCode, charCode),
    __onKeyUp: (keyCode, charCode) => send('keyup', keyCode, charCode),
    __onKeyPress: (keyCode, charCode) => send('keypress', keyCode, charCode),
    __onTextInput(text) {
      if (typeof text !== 'string') return logRefusal('an input that is no text', typeof text);
      for (let at = 0; at < text.length; at++) {
        for (const type of ['keydown', 'keyup', 'keypress']) send(type, 0, text.charCodeAt(at));
      }
    },
    __onKeyboardVisibilityChanged(height) {
      if (!Number.isFinite(height) || height < 0) return logRefusal('a height of the keyboard', height);
      const callback = native.onKeyboardHeightChanged;
      // Before the call, which may open the keyboard for the next field.
      if (height === 0) native.onKeyboardHeightChanged = undefined;
      callGuarded(callback, height);
    },
  } satisfies Partial<ShellCallbacks>;
}
