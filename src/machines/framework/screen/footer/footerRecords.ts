export enum BetChangeType {
  Regular,
  MaxBet,
  Lines,
}

/** A change of the bet that a machine may hold back, as until the player has confirmed it. */
export class BetChangeRequest {
  constructor(
    readonly changeBetAction: () => void,
    readonly betChangeType = BetChangeType.Regular,
  ) {}
}
