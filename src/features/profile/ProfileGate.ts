import { featureGate } from '#framework/assets/FeatureGate';

/** Every player has a profile. */
export class ProfileGate extends featureGate({}) {}
