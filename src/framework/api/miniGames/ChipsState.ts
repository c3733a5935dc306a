import { list, string } from '#core/records/fields';

export class UserChip {
  type = string();
  amount = 0;
}

/** The player's chips for the coin pusher. */
export class ChipsState {
  userChips = list(UserChip, []);
  chipsBalance = 0;
  remainingMillis = 0;

  /** Counted from the moment at which it is asked. */
  get endTime(): Date {
    return new Date(Date.now() + this.remainingMillis);
  }
}
