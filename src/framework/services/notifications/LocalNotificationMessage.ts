import { CustomMessageSize } from '../../enums/CustomMessageSize';

export enum LocalNotificationMessageType {
  Boost4Hours,
  HourlyReminder,
  RepeatNDay,
  Cashback,
}

export class LocalNotificationMessage {
  // The phone shell knows type and size by their numbers.
  readonly messageTypeIndex: number;
  readonly customMessageSizeIndex: number;

  constructor(
    readonly title: string,
    /** The phone shell shows one of them. */
    readonly messages: readonly string[],
    readonly messageType = LocalNotificationMessageType.Boost4Hours,
    readonly customMessageSize = CustomMessageSize.Undefined,
    readonly customMessageContentName = '',
    readonly customMessageDynamicName = '',
    readonly customMessageDynamicCollapsedName = '',
  ) {
    this.messageTypeIndex = messageType;
    this.customMessageSizeIndex = customMessageSize;
  }

  get hasCustomDynamicMessage(): boolean {
    return this.customMessageDynamicName !== '' || this.customMessageDynamicCollapsedName !== '';
  }

  toString(): string {
    return `${LocalNotificationMessageType[this.messageType]} ${this.title}`;
  }
}
