import type { FtuePathUserStatus } from './FtuePathUserStatus';

export class FtuePathProgressReceivedEvent {
  constructor(readonly userState: FtuePathUserStatus) {}
}

/** The last milestone was paid. */
export class FtuePathAchievedEvent {}

/** Asks the panel to show the player all that the path holds. */
export class FtuePathEducationalEvent {}

export enum FtueNotificationType {
  FirstMilestone,
  SecondMilestone,
}

/** Asks for a reminder of a milestone, or withdraws it. */
export class FtuePathNotificationEvent {
  isEnabled = false;
  notificationType = FtueNotificationType.FirstMilestone;
  delayInMinutes = 0;
}
