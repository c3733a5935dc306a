import { service } from '#core/di/service';
import type { AbstractButtonNode } from '#engine/nodes/AbstractButtonNode';

export interface ISoundManager {
  /** The player's switch for all that the game plays. It is kept on the device. */
  soundsEnabled: boolean;
  /** The button plays the click sound from now on; once, however often it is subscribed. */
  subscribe(button: AbstractButtonNode): void;
  unsubscribe(button: AbstractButtonNode): void;
}
export const ISoundManager = service<ISoundManager>('ISoundManager');
