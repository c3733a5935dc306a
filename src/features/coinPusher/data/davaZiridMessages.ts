/** The player's chips or the season's time have changed. */
export class DavaZiridDataUpdatedEvent {
  constructor(readonly addedChips = 0) {}
}
/** Tells the open board how many chips there are. */
export class DavaZiridCoinsBalanceUpdatedEvent {
  constructor(readonly chipsBalance: number) {}
}
export class OpenDavaZiridEvent {}
