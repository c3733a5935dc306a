import { Signal } from '#core/signals/Signal';
import { Disposable } from '../resources/Disposable';
import type { KeyEvent } from './KeyEvent';

export abstract class AbstractKeyboard extends Disposable {
  readonly keyDown = new Signal<[event: KeyEvent]>();
  readonly keyUp = new Signal<[event: KeyEvent]>();
  abstract readonly hardwareKeyboardPresent: boolean;

  doKeyDown(event: KeyEvent) {
    this.keyDown.emit(event);
  }

  doKeyUp(event: KeyEvent) {
    this.keyUp.emit(event);
  }

  protected override onDisposing() {
    this.keyDown.clear();
    this.keyUp.clear();
  }
}
