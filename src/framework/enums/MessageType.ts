import { enumTools } from '#core/records/enumTools';

/** Kinds of in-app messages. The server sends the number. */
export enum MessageType {
  Unknown,
  LobbyBanner,
  InboxBanner,
  StoreBanner,
  Widget,
  NewsFeed,
  NewsFeedWithReward,
  VipCenter,
  VipCenterWithReward,
}
export const MessageTypeTools = enumTools('MessageType', MessageType);
