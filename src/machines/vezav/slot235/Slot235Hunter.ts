import * as kit from '../../kit';

/** Who may join the party. The ids are those of the progress values that say who is in it. */
export const Heroes = { sorceress: 0, elf: 1, prince: 2, wizard: 3 } as const;

export class Slot235Hunter {
  isActive = false;
  /** The player has seen it join. */
  isInPary = false;

  constructor(
    readonly heroId: number,
    readonly iconId: number,
  ) {}

  updateCharacterActivity(response: kit.WithFeatures) {
    this.isActive = (kit.SpinResponseTools.tryGetProgressValue(response, this.heroId) ?? 0) > 0;
  }
}
