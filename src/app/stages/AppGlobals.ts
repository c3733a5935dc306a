import type { ISoundManager } from '../services/ISoundManager';

/** What holds for the whole run and is read where no container is at hand. */
export class AppGlobals {
  static soundManager: ISoundManager | undefined;
  /** The sign-in under way, or the last one, is the first since the client started. */
  static isFirstLogin = false;
  /** Each spin sets it. */
  static lastSpinTime: Date | undefined;

  static reset() {
    this.soundManager = undefined;
    this.isFirstLogin = false;
    this.lastSpinTime = undefined;
  }
}
