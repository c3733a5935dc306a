import { Event } from '../nodes/events';

export enum KeyState {
  Down,
  Up,
}

export enum KeyModifier {
  None = 0,
  Shift = 1,
  Control = 2,
  Alt = 4,
  Meta = 8,
}

/** The codes that the engine itself knows. */
export enum KeyCode {
  Backspace = 8,
  Tab = 9,
  Enter = 13,
  /** The back button of a phone gives it too. */
  Escape = 27,
  Space = 32,
  Left = 37,
  Up = 38,
  Right = 39,
  Down = 40,
  V = 86,
}

export class KeyEvent extends Event {
  constructor(
    readonly keyCode: number,
    readonly modifier = KeyModifier.None,
    readonly state = KeyState.Down,
    readonly character?: string,
  ) {
    super();
  }
}

export const backButtonEvent = () => new KeyEvent(KeyCode.Escape, KeyModifier.None, KeyState.Up);
