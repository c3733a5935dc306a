import type { GameOrientation } from '#framework/util/GameOrientation';

/** Asks the screen to turn. */
export class ChangeOrientationEvent {
  constructor(readonly orientation: GameOrientation) {}
}
