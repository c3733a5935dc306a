import { StageParams } from './StageParams';

export class SpinResultStageParams extends StageParams {
  reelValues: readonly (readonly number[])[] | undefined;
  winAmount = 0;
  winInfo: unknown;
}
