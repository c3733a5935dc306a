// What the player has pressed on the footer.

export class FooterEventsSpinPressed {}
export class FooterEventsStopPressed {}
export class FooterEventsBetIncreasePressed {}
export class FooterEventsBetDecreasePressed {}
export class FooterEventsMaxBetPressed {}
export class FooterEventsLinesIncreasePressed {}
export class FooterEventsLinesDecreasePressed {}
export class FooterEventsMaxLinesPressed {}
export class FooterEventsPaytablePressed {}

/** The spin button skips what the machine shows, until `SkipEventsDisabled`. */
export class SkipEventsEnabled {}
export class SkipEventsDisabled {}
/** The player has pressed skip. */
export class SkipEventsTriggered {}

/** Holds the footer's controls until `SlotUnlockMessage`. */
export class SlotLockMessage {}
export class SlotUnlockMessage {}
