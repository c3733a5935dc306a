import { int, string } from '#core/records/fields';

export class VipBoxChatInfo {
  id = string();
  managerId = string();
  lastReadMessageId = string();
  unreadMessageCount = 0;
  messageCount = 0;
}

export class VipBoxManagerInfo {
  static readonly KEY = 'VipBox.ManagerInfo';

  name = string();
  photoUrl = string();
  online = false;
  status = string();
}

export class ChatMessageDto {
  static readonly KEY = 'VipBox.Message';

  messageId = string();
  senderId = string();
  text = string();
  ts = 0;
  chatId = string();
  unreadMessageCount = int();
}

export class ChatReadStateDto {
  static readonly KEY = 'VipBox.Read';

  chatId = string();
  senderId = string();
  messageId = string();
  unreadMessageCount = int();
}
