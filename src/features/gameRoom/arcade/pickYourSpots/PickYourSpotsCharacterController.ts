import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { PickYourSpotsScreenUiControl } from './PickYourSpotsScreenUiControl';

/** The fox beside the reels. */
export class PickYourSpotsCharacterController {
  constructor(private readonly view: PickYourSpotsScreenUiControl) {}

  async welcomeAsync(token: CancellationToken) {
    await this.view.character_greeting_Async(token);
  }

  async winAsync(_token: CancellationToken) {
    this.view.character_WIN();
  }
}
