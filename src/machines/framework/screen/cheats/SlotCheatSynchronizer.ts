import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { ITouchAreaProvider } from '../touch/TouchAreaHolder';
import { IReelCheatNameConventions } from './ReelCheatNameConvention';

/** Gives the next spin the cheat of the reel that a player with cheats has touched. */
export class SlotCheatSynchronizer {
  private readonly featuresChecker = inject(IFeaturesChecker);
  private readonly touchAreaProvider = inject(ITouchAreaProvider);
  private readonly reelCheatNameConventions = inject(IReelCheatNameConventions);

  async processAsync(reel: number) {
    if (this.featuresChecker.isEnabled(FeatureType.Cheaters)) {
      this.setCheat(this.reelCheatNameConventions.getCheatForReel(reel));
    }
  }

  setCheat(cheatName: string) {
    const { touchArea } = this.touchAreaProvider;
    if (touchArea) touchArea.lastCheat = cheatName;
  }

  async synchronizeAsync() {}
}
