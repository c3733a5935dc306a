import { LocalNotificationMessageType } from './LocalNotificationMessage';

export class HourlyReminderNotificationInfo {
  readonly messageType = LocalNotificationMessageType.HourlyReminder;
  readonly title = 'Collect Your Bonus';
  /** {0} stands for the coins of the lobby bonus. */
  messages = [
    '🏆 Win BIG with your {0} FREE Lobby Bonus coins now! 🏆',
    '🔥 HOT FREE Lobby Bonus coins are available for you! 🔥',
    '💰 Lucky FREE coins are in your game lobby now! 💰',
  ];
}
