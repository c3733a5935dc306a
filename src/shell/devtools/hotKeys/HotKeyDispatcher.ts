import { inject } from '#core/di/inject';
import type { KeyEvent } from '#engine/input/KeyEvent';
import { Game } from '#engine/scene/Game';
import { HotKeyHandler } from './HotKeyHandler';

/** Offers each key to the handlers, the most recently used one first. */
export class HotKeyDispatcher {
  private readonly handlers = [...inject.all(HotKeyHandler)];
  private readonly subscription = inject(Game).platform.keyboard.keyDown.add(this.processKey, this);

  processKey(event: KeyEvent) {
    const index = this.handlers.findIndex((handler) => handler.tryHandle(event));
    if (index > 0) this.handlers.unshift(...this.handlers.splice(index, 1));
  }

  dispose() {
    this.subscription.dispose();
  }
}
