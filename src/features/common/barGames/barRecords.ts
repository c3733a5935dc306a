import { SECOND } from '#core/dates';
import { enumOf, list, record, string } from '#core/records/fields';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import type { BoardGameProgress } from '#framework/api/boardGames/BoardGameProgress';
import { ExtraPickBalance } from '#framework/api/extraPicks/ExtraPickBalance';
import { BoardGameProgressStatus, BoardGameProgressStatusTools } from '#framework/enums/BoardGameProgressStatus';
import { BoardGameType, BoardGameTypeTools } from '#framework/enums/BoardGameType';
import { ExtraPicksType, ExtraPicksTypeTools } from '#framework/enums/ExtraPicksType';

/** A game's bar, as its panel and its widget read it. */
export class BarAccumulationProgress {
  gameId = 0;
  /** The server tells of a bar by its lane. */
  laneId: string | undefined;
  finishTime = new Date();
  assetId = 0;
  /** `Completed` means that the bar is full and the game waits to be played. */
  status = BoardGameProgressStatus.Unknown;
  barSize = 0;
  barPosition = 0;
  /** The first is the lowest total bet that fills the bar. */
  betFroms: readonly number[] = [];

  static fromAnswer({ gameId, assetId, status, finishGameTimeSec, achievement }: BoardGameProgress) {
    const { barSize = 0, barPosition = 0, betFroms = [] } = achievement?.condition ?? {};
    const finishTime = new Date(Date.now() + finishGameTimeSec * SECOND);
    const laneId = achievement?.laneId;
    return new BarAccumulationProgress().with({
      gameId,
      assetId,
      status,
      finishTime,
      laneId,
      barSize,
      barPosition,
      betFroms,
    });
  }

  get relativeBarProgress() {
    return this.barSize > 0 ? MathHelper.clamp(this.barPosition / this.barSize, 0, 1) : 0;
  }

  /** Returns the bar that follows a completed one. What the message leaves out stays. */
  after({ barStatus, barSize, barPosition, betFroms }: BarAccumulationActivityDto) {
    return this.with({
      status: barStatus,
      barPosition,
      barSize: barSize || this.barSize,
      betFroms: betFroms ?? this.betFroms,
    });
  }

  with(changes: Partial<BarAccumulationProgress>): BarAccumulationProgress {
    return Object.assign(new BarAccumulationProgress(), this, changes);
  }
}

export class BarAccumulationActivityDto {
  laneId = string();
  balanceItems = record(ExtraPickBalance, new ExtraPickBalance());
  barStatus = enumOf(BoardGameProgressStatusTools, BoardGameProgressStatus.Unknown);
  barSize = 0;
  barPosition = 0;
  betFroms = list(Number);
}

/** What every game's info has. */
export class ExtraPickBalanceHolderBase {
  constructor(readonly extraPickBalance: ExtraPickBalance | undefined) {}
}

export class ExtraPicksChangeDto {
  type = enumOf(ExtraPicksTypeTools, ExtraPicksType.FREE);
  amount = 0;
}
export class ExtraPicksUpdateDto {
  gameType = enumOf(BoardGameTypeTools, BoardGameType.None);
  currentAmount = 0;
  change = record(ExtraPicksChangeDto);
  balanceItems = record(ExtraPickBalance);
}
export class ExtraPicksUpdate {
  constructor(
    readonly gameType = BoardGameType.None,
    readonly currentAmount = 0,
    readonly changeType = ExtraPicksType.FREE,
    readonly balanceItems?: ExtraPickBalance,
  ) {}
}
