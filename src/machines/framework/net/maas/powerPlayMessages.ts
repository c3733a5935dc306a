import type { ElibilityBet } from '#framework/api/slots/betRecords';

export type PackageBet = Pick<ElibilityBet, 'id' | 'value'>;

/** The open machine plays at the total bets of a package from now on. Without bets its own come back. */
export class MaasPowerPlayInitBetsEvent {
  constructor(readonly bets: readonly PackageBet[]) {}
}
/** A spin of power play has filled the spin button up to that percentage. */
export class PowerPlayNextRewardEvent {
  constructor(
    readonly currentLiquidPercent: number,
    readonly spinsLeft = 0,
    /** What the full button has just paid, as a part of the spin's win. */
    readonly prize = 0,
  ) {}
}
/** All spins of the package are played, and so are the free spins that the last one may have brought. */
export class PowerPlayFinishedEvent {
  constructor(readonly machineId: number) {}
}
