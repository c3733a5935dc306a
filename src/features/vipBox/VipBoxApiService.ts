import { list } from '#core/records/fields';
import { get, orNone, post, restApi } from '#framework/api/pipeline/restApi';
import { ChatMessageDto, VipBoxChatInfo, VipBoxManagerInfo } from '#framework/api/vip/vipBoxRecords';

export class VipBoxApiService extends restApi('VipBox', {
  getChatInfoAsync: orNone(get('chat-info', VipBoxChatInfo)),
  getManagerAsync: orNone(get('manager-info', VipBoxManagerInfo, (managerId: string) => ({ managerId }))),
  /** Reading the newest messages marks them as read. */
  getChatHistoryAsync: orNone(
    get('chat-history', list.of(ChatMessageDto), (chatId: string, userId: string, offset: number, count: number) => ({
      chatId,
      userId,
      offset,
      count,
    })),
  ),
  sendMessageAsync: post('send-message', ChatMessageDto, (chatId: string, text: string, requestGUID: string) => ({
    chatId,
    text,
    requestGUID,
  })),
}) {}
export { VipBoxApiService as IVipBoxApiService };
