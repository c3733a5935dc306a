import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import type { PalaceTimeBonusPanelController } from '../timeBonus/PalaceTimeBonusPanelController';

/** Lets the walkthrough show the time bonus, where there is one. */
export class PalaceTimeBonusWalkthroughHelper {
  private readonly featuresChecker = inject(IFeaturesChecker);

  constructor(private readonly palaceTimeBonusController: PalaceTimeBonusPanelController | undefined) {}

  get timeBonusReady(): boolean {
    const isOn = this.featuresChecker.isEnabled(FeatureType.PalaceTimeBonus);
    return isOn && !!this.palaceTimeBonusController?.timeBonusReady;
  }

  /** Waits until the panel knows the bonus. */
  async waitForReadingAsync(token: CancellationToken) {
    await this.palaceTimeBonusController?.waitForReadingAsync(token);
  }

  async claimTimeBonusAsync(token: CancellationToken) {
    if (this.timeBonusReady) await this.palaceTimeBonusController!.claimTimeBonusAsync(token);
  }
}
