import { enumTools } from '#core/records/enumTools';

export enum InboxTab {
  Inbox,
  Gifts,
  Invite,
}
export const InboxTabTools = enumTools('InboxTab', InboxTab).parseNamesOnly();
