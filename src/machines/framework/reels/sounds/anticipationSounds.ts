import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import { formatComposite } from '#engine/text/numericPattern';
import type { MachineEnvironment } from '../../core/MachineEnvironment';

export interface IAnticipationSounds {
  /** Returns one sound for each reel. */
  getSounds(): (SoundPlayer | undefined)[];
}

/** Finds the sounds by a pattern whose "{0}" stands for the reel. */
export class PatternAnticipationSounds implements IAnticipationSounds {
  constructor(
    private readonly pattern: string,
    private readonly environment: MachineEnvironment,
  ) {}

  getSounds() {
    const { environment } = this;
    return Array.from({ length: this.getSlotColumns(environment) }, (_, reel) =>
      environment.soundsScene.findById(formatComposite(this.pattern, reel))?.extractSound(),
    );
  }

  protected getSlotColumns(environment: MachineEnvironment) {
    return environment.slotParams.reelCount;
  }
}

/** Has a sound for each reel of the widest engine. */
export class MultiEngineAnticipationSounds extends PatternAnticipationSounds {
  protected override getSlotColumns({ multiReelsConfigs }: MachineEnvironment) {
    return Math.max(...multiReelsConfigs.map(({ reelCount }) => reelCount));
  }
}
