import { StageParams } from './StageParams';

/** A feature that is played as a stage of its own, without the lobby. Each such feature adds its member. */
export enum StandaloneFeature {
  None,
}

export class FeatureStageParams extends StageParams {
  constructor(
    readonly isNewUser = false,
    readonly standaloneFeature = StandaloneFeature.None,
  ) {
    super();
  }
}
