import type { Awaiter } from '#core/tasks/Awaiter';

/** Asks for that many spins without further presses. */
export class AutoSpinEventsStart {
  constructor(readonly count: number) {}
}
/** An auto spin has begun, and that many follow it. */
export class AutoSpinEventsUpdate {
  constructor(readonly spinsLeft: number) {}
}
/** Ends the auto spins, whoever sends it. */
export class AutoSpinEventsEnd {
  constructor(readonly spinsLeft: number) {}
}

/** The bet has been lowered, as the balance did not cover it. */
export class SlotEventsOutOfCoins {}

/** Whoever shows the popup releases the awaiter. */
export class SlotEventsOutOfCoinsPopup {
  constructor(readonly awaiter: Awaiter) {}
}

export class FastSpinEventsSpinButtonClicked {}
export class FastSpinEventsStopButtonClicked {}
