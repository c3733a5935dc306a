import type { Awaiter } from '#core/tasks/Awaiter';

/** Asks for the popup of a jackpot that so many rapid-fire icons have won. */
export class Slot240EventsRapidFireWin {
  constructor(
    readonly awaiter: Awaiter,
    public totalWin: number,
    public rapidCount: number,
  ) {}
}
