/** A win has come to the wheel. */
export class WinAccumulatedEvent {
  constructor(
    /** The win has raised a wedge instead of adding one. */
    readonly wasFull: boolean,
    readonly isJustFilled: boolean,
    readonly wedges: number,
    readonly amount: number,
  ) {}
}
export class ShowZazoTeaserEvent {}
export class HideZazoTeaserEvent {
  constructor(readonly rewardCollected?: boolean) {}
}
/** Her time beside the machine is nearly over. */
export class ZazoLeavesSoonEvent {}
