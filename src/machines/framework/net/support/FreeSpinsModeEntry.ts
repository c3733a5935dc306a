/** One row of a machine's table of free-spin modes. */
export class FreeSpinsModeEntry<Mode = number> {
  constructor(
    public freeSpinsMode?: Mode,
    public freeSpinsCount = 0,
    public freeSpinModeId = 0,
  ) {}

  isMatch(count: number, mode: Mode): boolean {
    return this.freeSpinsCount === count && this.freeSpinsMode === mode;
  }
}
