import type { Progress } from '#core/tasks/Progress';
import type { GameSubType } from '#framework/api/lobby/GameSubType';
import { StageResultBase } from '../stages/params/StageResultBase';

/** How the opening of a machine went. */
export class SlotOpenStageResult extends StageResultBase {
  stageStageCompletedWithSuccess = false;
  gameInfo: GameSubType | undefined;
  actionProgress: Progress<number> | undefined;
}
