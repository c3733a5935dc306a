import type { ElibilityBet } from '#framework/api/slots/betRecords';

export class EligibilityBetsInfo {
  constructor(
    public bets?: ElibilityBet[],
    public lastBet = 0,
    /** The highest bet lies above the machine's standard maximum, which is `originalMaxBet`. */
    public higherMaxBet = false,
    public originalMaxBet = 0,
  ) {}
}
