import { enumOf, list, record, string } from '#core/records/fields';
import { BoardGameProgressStatus, BoardGameProgressStatusTools } from '../../enums/BoardGameProgressStatus';

export class BarCondition {
  barSize = 0;
  barPosition = 0;
  /** The first is the bet that the game switches to when the player activates it. */
  betFroms = list(Number);
}

export class BoardGameAchievement {
  ruleId = 0;
  laneId = string();
  condition = record(BarCondition);
}

/** The bar that spins fill for a board game. */
export class BoardGameProgress {
  gameId = 0;
  finishGameTimeSec = 0;
  assetId = 0;
  status = enumOf(BoardGameProgressStatusTools, BoardGameProgressStatus.Unknown);
  achievement = record(BoardGameAchievement);
}
