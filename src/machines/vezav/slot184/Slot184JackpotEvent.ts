import type { Awaiter } from '#core/tasks/Awaiter';

/** Asks for the popup of a won jackpot. */
export class Slot184JackpotEvent {
  constructor(
    readonly awaiter: Awaiter,
    public jackpotId: number,
    public winAmount: number,
    public jackpotMultiplier = 1,
  ) {}
}
