import * as kit from '../../kit';

/** Asks for the popup of the prize that a pick has won. */
export class Slot184JackpotEvent extends kit.AwaitedMessage {
  constructor(
    readonly jackpotId: number,
    readonly winAmount: number,
    readonly jackpotMultiplier = 1,
  ) {
    super();
  }
}
