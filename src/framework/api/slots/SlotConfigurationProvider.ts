/** The bonus games that each machine supports. */
export class SlotConfigurationProvider {
  private readonly bonusGames = new Map<string, readonly string[]>();

  /** The machines that it does not name keep theirs. */
  setBonusGames(byMachine: ReadonlyMap<string, readonly string[]>) {
    for (const [key, games] of byMachine) this.bonusGames.set(key, games);
  }
  isBonusGameSupported(key: string): boolean {
    return this.bonusGames.has(key);
  }
  getBonusGames(key: string): readonly string[] {
    return this.bonusGames.get(key) ?? [];
  }
}
