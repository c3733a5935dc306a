/** A component of the list that celebrates big and mega wins in its own way. */
export interface IBigMegaWinLock {
  /** While it is true, these wins get no popup. */
  readonly isLockBigMegaWin: boolean;
}
