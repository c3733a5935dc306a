import { LocalNotificationMessageType } from '#framework/services/notifications/LocalNotificationMessage';

export interface ILocalNotificationInfo {
  readonly messageType: LocalNotificationMessageType;
  readonly title: string;
  readonly messages: readonly string[];
}

export class RepeatNDayLocalNotifictionInfo implements ILocalNotificationInfo {
  readonly messageType = LocalNotificationMessageType.RepeatNDay;
  readonly title = 'We miss you';
  readonly messages = ['Your free coins are waiting in the lobby.', 'The reels are ready when you are.'];
}

abstract class CashbackNotificationInfo implements ILocalNotificationInfo {
  readonly messageType = LocalNotificationMessageType.Cashback;
  readonly title = 'Your cashback is ready';
  abstract readonly messages: readonly string[];
}
export class CashbackLoseSpinsNotificationInfo extends CashbackNotificationInfo {
  readonly messages = ['Collect the coins that your spins have earned back.'];
}
export class CashbackMaxWinNotificationInfo extends CashbackNotificationInfo {
  readonly messages = ['Collect the cashback on your biggest win.'];
}
export class CashbackXLWinsNotificationInfo extends CashbackNotificationInfo {
  readonly messages = ['Collect the cashback on your XL wins.'];
}
export class CashbackLeprechaunNotificationInfo extends CashbackNotificationInfo {
  readonly messages = ['The leprechaun has filled your pot.'];
}
