import { type KeyEvent, KeyModifier } from '#engine/input/KeyEvent';

/** A developer's command on a key. */
export abstract class HotKeyHandler {
  /** Shown in the list of hot keys. */
  abstract readonly description: string;
  private keyCode: number | undefined;
  private modifier = KeyModifier.None;

  abstract handle(): void;

  setCombination(keyCode: number, modifier: KeyModifier) {
    this.keyCode = keyCode;
    this.modifier = modifier;
  }
  tryHandle({ keyCode, modifier }: KeyEvent): boolean {
    const matches = keyCode === this.keyCode && modifier === this.modifier;
    if (matches) this.handle();
    return matches;
  }
}
