import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { ChatMessageDto, ChatReadStateDto, VipBoxManagerInfo } from '#framework/api/vip/vipBoxRecords';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';

/** The VIP manager has written. */
export class VipBoxMessageReceivedEvent {
  constructor(
    readonly messageId: string,
    readonly text: string | undefined,
    readonly managerId: string | undefined,
    readonly ts: number,
    readonly unreadMessageCount: number,
  ) {}
}
/** The player has read the chat, perhaps on another device. */
export class VipBoxReadEvent {
  constructor(readonly unreadMessageCount: number) {}
}
export class VipBoxManagerInfoUpdatedEvent {
  constructor(readonly manager: VipBoxManagerInfo) {}
}

/** Turns the pushes of the chat into messages on the bus. */
export class VipBoxMessageListener extends MessageListenerBase {
  protected readonly onSubscribe = pushes({
    [ChatMessageDto.KEY]: [ChatMessageDto, this.receive],
    [ChatReadStateDto.KEY]: [ChatReadStateDto, this.read],
    [VipBoxManagerInfo.KEY]: [VipBoxManagerInfo, this.updateManager],
  });
  private readonly events = inject(IEventAggregator);

  private receive({ messageId, text, senderId, ts, unreadMessageCount }: ChatMessageDto) {
    this.events.sendMessage(
      new VipBoxMessageReceivedEvent(String(messageId), text, senderId, ts, unreadMessageCount ?? 0),
    );
  }

  private read({ unreadMessageCount }: ChatReadStateDto) {
    this.events.sendMessage(new VipBoxReadEvent(unreadMessageCount ?? 0));
  }

  private updateManager(manager: VipBoxManagerInfo) {
    this.events.sendMessage(new VipBoxManagerInfoUpdatedEvent(manager));
  }
}
