export enum SlotClickSource {
  Default,
  Recommended,
  LastPlayed,
  ZuviZezoravavRecovery,
}

/** Remembers from which place the last machine was opened. */
export class SlotClickSourceService {
  slotClickSource = SlotClickSource.Default;

  setSourceAsDefault() {
    this.slotClickSource = SlotClickSource.Default;
  }

  setSourceAsRecommended() {
    this.slotClickSource = SlotClickSource.Recommended;
  }

  setSourceAsLastPlayed() {
    this.slotClickSource = SlotClickSource.LastPlayed;
  }

  setSourceAsZuviZezoravavRecovery() {
    this.slotClickSource = SlotClickSource.ZuviZezoravavRecovery;
  }
}
