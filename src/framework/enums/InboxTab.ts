import { enumTools } from '#core/records/enumTools';

/** Tabs of the inbox. */
export enum InboxTab {
  Inbox,
  Gifts,
  Invite,
}
export const InboxTabTools = enumTools('InboxTab', InboxTab).parseNamesOnly();
