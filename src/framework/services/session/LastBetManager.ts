/** Empty when there is no last bet. */
export interface LastBetInfo {
  readonly betId?: number;
  readonly betValue?: number;
  readonly totalBet?: number;
}

/** What the answer that starts a machine tells of its last bet. */
export interface StartedGame {
  readonly machineId?: number;
  readonly lastBetId?: number;
}

/** Remembers the bet that the player last used on each machine. */
export class LastBetManager {
  readonly machineBetCache = new Map<number, LastBetInfo>();

  setLastBet(machineId: number, bet: LastBetInfo) {
    this.machineBetCache.delete(machineId); // The latest stands last.
    this.machineBetCache.set(machineId, bet);
  }

  /** What the player last bet in this session, on any machine; 0 before that. */
  get lastTotalBet() {
    return [...this.machineBetCache.values()].at(-1)?.totalBet ?? 0;
  }

  /** The bet chosen in this session, else the server's; one that is no longer on offer does not count. */
  getLastBetInfo({ machineId, lastBetId }: StartedGame, bets: readonly { id: number; value: number }[]): LastBetInfo {
    const chosen = machineId === undefined ? undefined : this.machineBetCache.get(machineId);
    const bet = bets.find(({ id }) => id === chosen?.betId) ?? bets.find(({ id }) => id === lastBetId);
    return bet ? { betId: bet.id, betValue: bet.value } : {};
  }
}
