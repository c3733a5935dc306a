import { UiController, type UiController as AnyUiController } from '#app/ui/controllers/UiController';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import type { ExtraPickBalance } from '#framework/api/extraPicks/ExtraPickBalance';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import type { StepWheel, StepWheelWedge } from '../../common/barGames/board/StepWheel';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';
import { ITreasureHuntDataProvider } from '../TreasureHuntDataProvider';
import type { TreasureHuntMainUiControl } from './treasureHuntControls';

export enum BoardStepFinishedType {
  StepFinished,
  BoardFinished,
}
/** How a spin has ended, and the wheels that are left. */
export class BoardStepFinishedInfo {
  readonly stepFinishedType: BoardStepFinishedType;
  readonly availableWheelsCount: number;

  constructor(isBoardFinished = false, balance?: ExtraPickBalance) {
    this.stepFinishedType = isBoardFinished ? BoardStepFinishedType.BoardFinished : BoardStepFinishedType.StepFinished;
    this.availableWheelsCount = balance?.totalExtraPicksCount ?? 0;
  }
}

export const wedgesOf = (...values: number[]): StepWheelWedge[] => values.map((wedgeValue) => ({ wedgeValue }));

/** One of the hunt's two games, shown in the main screen and played with its wheel. */
export abstract class TreasureHuntGameController extends UiController {
  abstract readonly wheel: StepWheel;
  abstract readonly wedges: readonly StepWheelWedge[];
  /** Whether the player can do no more in this hunt. */
  readonly isOver: boolean = false;
  /** Explains this game. */
  abstract readonly tutorial: new () => AnyUiController;
  protected readonly controlFactory = inject(IUiControlFactory);
  protected readonly treasureHuntDataProvider = inject(ITreasureHuntDataProvider);
  protected readonly balanceController = inject(IBalanceController);
  protected readonly rewardsPresenter = inject(IRewardsPresenter);

  constructor(
    protected readonly view: TreasureHuntMainUiControl,
    protected readonly gameId: number,
  ) {
    super();
  }

  /** Plays one wheel out. Whoever closes the game meanwhile is told of the prize at the next visit. */
  abstract spinAsync(): Promise<BoardStepFinishedInfo>;

  /** One of the player's wheels is mounted. */
  updateSpinCount(count: number) {
    this.wheel.mount(count > 0 ? this.wedges : undefined);
  }

  /** The player may spin again. */
  waitForPlayer() {}
  /** The player does something else. */
  holdStill() {}
}
