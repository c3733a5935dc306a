import { UiController } from '#app/ui/controllers/UiController';
import type { BubbleChatTriggerType, PetBubbleChatType } from '../data/petEnums';
import type { PetClubProgressModel } from '../data/petModels';

/** The pet says something. The page and each toaster have their own, over a control of their own. */
export abstract class PetBubbleChatController extends UiController {
  /** Ends when the bubble has gone. */
  async showAsync(
    _type: PetBubbleChatType,
    _progress: PetClubProgressModel | undefined,
    _trigger: BubbleChatTriggerType,
    _argument?: unknown,
  ): Promise<void> {}
}
export class PetMainPageBubbleChatController extends PetBubbleChatController {}

/** A bubble with a link. */
export class PetTOLVLinkBubbleChatController extends UiController {
  show() {}
  protected override async onStartAsync() {}
}
