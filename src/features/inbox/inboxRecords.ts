import { enumTools } from '#core/records/enumTools';
import { DynamicAssetsHolder } from '#framework/assets/dynamic/DynamicAssetsHolder';
import { InboxTab } from '#framework/enums/InboxTab';

export enum InboxTabState {
  NoItems,
  List,
}
export const InboxTabStateTools = enumTools('InboxTabState', InboxTabState).parseNamesOnly();

/** What stands below the tabs. */
export enum InboxContent {
  InboxList,
  InboxEmpty,
  GiftsList,
  GiftsEmpty,
  InviteList,
  InviteEmpty,
  FbConnect,
}

export enum FriendType {
  All,
  Varnica,
  Facebook,
}

export enum InboxItemState {
  None,
  Waiting,
}

export class InboxPopupParams {
  constructor(readonly inboxPopupSelectedTab = InboxTab.Inbox) {}
}
export class InboxUpdateAcceptAllEvent {}

export enum CustomChallengeInboxAssetsAssetName {
  InboxBackground = 'InboxBackground',
  InboxRibbon = 'InboxRibbon',
}
export class CustomChallengeInboxAssets extends DynamicAssetsHolder {
  get inboxBackground() {
    return this.getAssetV3(CustomChallengeInboxAssetsAssetName.InboxBackground);
  }

  get inboxRibbon() {
    return this.getAssetV3(CustomChallengeInboxAssetsAssetName.InboxRibbon);
  }

  getAllAssetNames() {
    return Object.values(CustomChallengeInboxAssetsAssetName);
  }
}
