import { withSettings } from '#app/ui/controllers/withSettings';
import { FeatureGate, type GateSettings } from '#framework/assets/FeatureGate';

/** The switches of one game, and its package. */
export abstract class ArcadeFeaturesChecker extends FeatureGate {
  get isEnabled() {
    return this.isFeatureEnabled;
  }

  get isInMaintenance() {
    return this.isFeatureUnderMaintenance;
  }
}
export { ArcadeFeaturesChecker as IArcadeFeaturesChecker };

export const arcadeFeaturesChecker = (settings: GateSettings) => withSettings(ArcadeFeaturesChecker, settings);
