/** The total bet has changed, by another bet or by another number of lines. */
export class BetEventsBetChanged {
  constructor(
    readonly featureValue: number,
    readonly totalFeatureValue: number,
    /** The player has chosen it on the footer. */
    readonly isByUserAction = false,
    readonly isMax = false,
  ) {}
}

export class BetEventsLinesChanged {
  /** Whether the machine shows the lines that are now played. */
  draw = true;

  constructor(
    readonly linesCount: number,
    readonly totalFeatureValue: number,
  ) {}
}

/** The balance no longer covers the lowest bet of the machine. */
export class SlotEventsAbsoluteMinimumBetReached {}
