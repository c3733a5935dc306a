import { featureGate } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';

/** Whether the server has switched the feature on for this player. A real feature has a switch of its own. */
export class FortuneCookieGate extends featureGate({ all: [FeatureType.QuestCenterStickyStage] }) {}
