import { formatTimerBehavior } from '#app/ui/countdown/FormatTimerBehavior';
import { DAY } from '#core/dates';

/** Exactly two days still read as 48 hours. */
export class DaysFromTwoFormatTimerWithoutLabelBehavior extends formatTimerBehavior({ daysFrom: 2 * DAY + 1 }) {}
