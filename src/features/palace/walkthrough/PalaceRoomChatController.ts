import { UiController } from '#app/ui/controllers/UiController';
import type { PalaceRoomChatTrigger } from './PalaceRoomChatService';

/** Shows one chat over the palace. It ends when the player has read it. */
export class PalaceRoomChatController extends UiController {
  constructor(protected readonly trigger: PalaceRoomChatTrigger) {
    super();
  }
  protected override async onStartAsync() {}
}
