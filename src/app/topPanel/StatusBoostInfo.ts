import { enumTools } from '#core/records/enumTools';
import { ValueRecord } from '#core/records/ValueRecord';

export enum StatustBoostState {
  None,
  LevelBoost,
  Points,
}
export const StatustBoostStateTools = enumTools('StatustBoostState', StatustBoostState);

/** What the loyalty programme's promotion gives at the moment. */
export class StatusBoostInfo extends ValueRecord {
  constructor(
    public state = StatustBoostState.None,
    public pointsMultiplier = 0,
  ) {
    super();
  }
}
