export enum SlotClickSource {
  Default,
  Recommended,
  LastPlayed,
  ZuviZezoravavRecovery,
}

/** Remembers from which place the last machine was opened. */
export class SlotClickSourceService {
  slotClickSource = SlotClickSource.Default;

  setSourceAsLastPlayed() {
    this.slotClickSource = SlotClickSource.LastPlayed;
  }
}
