import { StageParams } from './StageParams';

export class MachineBetStageParams extends StageParams {
  constructor(
    public machineSubTypeId = 0,
    public userLevel = 0,
    public betWithoutJackpot = 10_000,
  ) {
    super();
  }
}
