export enum VipBoxMessageStatus {
  Sent,
  Delivered,
  Failed,
}
export enum VipBoxMessageOwner {
  Manager,
  User,
}

/** One line of the chat between the player and the VIP manager. */
export class VipBoxMessage {
  id: string | undefined;
  senderId: string | undefined;
  text: string | undefined;
  ts = 0;
  status = VipBoxMessageStatus.Sent;
  owner = VipBoxMessageOwner.Manager;
}

export class VipManagerInfo {
  constructor(
    readonly name?: string,
    readonly photoUrl?: string,
    readonly online = false,
    readonly status?: string,
  ) {}
}

export class VipBoxChatNotice {
  constructor(
    readonly chatId?: string,
    readonly managerId?: string,
    readonly messageId?: number,
    readonly unreadMessageCount = 0,
  ) {}
}
