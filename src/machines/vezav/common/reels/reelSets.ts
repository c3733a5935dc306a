import { inject } from '#core/di/inject';
import { Random } from '#core/Random';
import type { ReelIcons } from '../../../framework/core/answers/iconMatrices';
import { MachineEnvironment } from '../../../framework/core/MachineEnvironment';
import { IMultiReelEngine } from '../../../framework/reels/engine/IReelEngine';
import { StickyWildEntityManager } from '../../../framework/reels/icons/StickyWildEntityManager';
import { IFakeReelsProvider } from '../../../framework/reels/modes/fakeReels';

// For machines whose resting reels change their icons, as at the start of free spins that have others.

export interface IconRange {
  readonly min: number;
  /** The first id that is not drawn any more. */
  readonly max: number;
}

/** Makes up reels from a range of icon ids. */
export class Slot277ReelSetRangeRandomizer {
  randomReelSet(iconsPerReel: number, reelCount: number, { min, max }: IconRange): ReelIcons {
    const random = new Random();
    const drawReel = () => Array.from({ length: iconsPerReel }, () => random.nextInRange(min, max));
    return Array.from({ length: reelCount }, drawReel);
  }
}

/** Puts other icons on standing reels. */
export class Slot273IconsSwitcher {
  private readonly environment = inject(MachineEnvironment);

  switchIcons(reels: ReelIcons, engineIndex = 0) {
    this.environment.reelEngines[engineIndex]!.setIcons(reels);
  }
}

/** Puts an icon of the spinning strips above each reel, where part of the last spin's could be seen. */
export class Slot340TopTapesReplacer {
  private readonly multiReelEngine = inject(IMultiReelEngine);
  private readonly fakeReelsProvider = inject(IFakeReelsProvider);
  private readonly random = new Random();

  /** Icons that only stand for others on the strips are left out. */
  replaceTopTapes(engineIndex: number, placeholders: readonly number[] = []) {
    const engine = this.multiReelEngine.reelEngines[engineIndex]!;
    for (const [reel, strip] of this.fakeReelsProvider.getFakeReels(engineIndex).entries()) {
      const shown = strip.filter((icon) => !placeholders.includes(icon));
      if (shown.length) {
        StickyWildEntityManager.forceSetIconId(engine, reel, -1, shown[this.random.next(shown.length)]!);
      }
    }
  }
}
