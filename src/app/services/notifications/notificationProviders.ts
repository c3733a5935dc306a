import { DAY } from '#core/dates';
import { CashbackType } from '#framework/enums/CashbackType';
import { LocalNotificationMessage } from '#framework/services/notifications/LocalNotificationMessage';
import { ScheduledNotification } from '#framework/services/notifications/ScheduledNotification';
import {
  CashbackLeprechaunNotificationInfo,
  CashbackLoseSpinsNotificationInfo,
  CashbackMaxWinNotificationInfo,
  CashbackXLWinsNotificationInfo,
  type ILocalNotificationInfo,
  RepeatNDayLocalNotifictionInfo,
} from './notificationInfos';

const cashbackInfos: Partial<Record<CashbackType, new () => ILocalNotificationInfo>> = {
  [CashbackType.MaxWin]: CashbackMaxWinNotificationInfo,
  [CashbackType.XLWins]: CashbackXLWinsNotificationInfo,
  [CashbackType.Leprechaun]: CashbackLeprechaunNotificationInfo,
};

export class CashbackNotificationInfoProvider {
  getLocalNotificationInfo(type: CashbackType): ILocalNotificationInfo {
    return new (cashbackInfos[type] ?? CashbackLoseSpinsNotificationInfo)();
  }
}

/** Reminds a player who stays away. */
export class RepeatNDayNotificationProvider {
  private readonly info = new RepeatNDayLocalNotifictionInfo();
  private readonly interval = 3 * DAY;

  getNotification(): ScheduledNotification {
    const { title, messages, messageType } = this.info;
    const message = new LocalNotificationMessage(title, messages, messageType);
    return new ScheduledNotification(message, new Date(Date.now() + this.interval), this.interval);
  }
}
