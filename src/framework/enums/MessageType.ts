import { enumTools } from '#core/records/enumTools';

/** Kinds of in-app messages. The server sends the number. */
export enum MessageType {
  Unknown = 0,
  LobbyBanner = 1,
  InboxBanner = 2,
  StoreBanner = 3,
  Widget = 4,
  NewsFeed = 5,
  NewsFeedWithReward = 6,
  VipCenter = 7,
  VipCenterWithReward = 8,
}
export const MessageTypeTools = enumTools('MessageType', MessageType);
