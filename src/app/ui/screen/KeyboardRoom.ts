import { inject } from '#core/di/inject';
import { DisposableStore } from '#core/DisposableStore';
import { Game } from '#engine/scene/Game';
import type { SoftInputData } from '#engine/text/softInput';

/** The space between the middle of a field and the keyboard, in units of the scene. */
const roomBelowField = 40;

/** Lifts the whole picture while a phone's keyboard would cover the field that the player types in. */
export class KeyboardRoom {
  private readonly game = inject(Game);
  private readonly subscriptions = new DisposableStore(
    this.game.platform.softInput.inputOpened.add((field) => (this.field = field), this),
    this.game.platform.softInput.keyboardHeightChanged.add(this.onHeightChanged, this),
  );
  private field: SoftInputData | undefined;
  private height = 0;

  dispose() {
    this.subscriptions.dispose();
  }

  private onHeightChanged(height: number) {
    this.height = height;
    // A screen may make room by itself, and has done so by the next frame.
    this.game.framePulse.framePulsate.addOnce(this.lift, this);
  }

  private lift() {
    const { root, gameView, input } = this.game;
    root.transformModel.y = 0;
    const place = this.field?.getWorldPosition?.();
    if (!this.height || !place) return;
    const keyboardTop = { x: 0, y: gameView.currentDisplayMode.height - this.height };
    const visibleTo = input.touchTranslator.translatePoint(keyboardTop).y - roomBelowField;
    root.transformModel.y = Math.min(0, visibleTo - place.y);
  }
}
