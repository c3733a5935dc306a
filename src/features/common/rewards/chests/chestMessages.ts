import { CollectiblesTriggerType } from '#framework/enums/CollectiblesTriggerType';

export enum ChestCloseAction {
  None,
  OpenAlbum,
}

/** What a chest popup answers when it closes. */
export class ChestCloseResult {
  isTutorialChest = false;
  isSpecialItemChest = false;
  /** The player ticked the option to collapse such chests. */
  collapseChestChoosed = false;

  constructor(public closeAction = ChestCloseAction.None) {}
}

/** Carries a received chest to the album's side bar. */
export class InitialChestMessageParams<Message extends { readonly triggerType?: CollectiblesTriggerType } = {}> {
  readonly triggerType: CollectiblesTriggerType;

  constructor(
    readonly initialChestMessage: Message,
    readonly showAnimation = false,
  ) {
    this.triggerType = initialChestMessage.triggerType ?? CollectiblesTriggerType.Unknown;
  }
}
