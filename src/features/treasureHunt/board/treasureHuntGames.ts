import { UiController } from '#app/ui/controllers/UiController';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, whenAll } from '#core/tasks/tasks';
import type { ExtraPickBalance } from '#framework/api/extraPicks/ExtraPickBalance';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import type { StepWheelWedge } from '../../common/barGames/board/StepWheel';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';
import { IPlainIconFactory, injectIconBuilder } from '../../common/rewards/icons/iconKinds';
import {
  type GuardianShotInfo,
  IGuardianGameDataProvider,
  ITreasureHuntDataProvider,
  type TreasureHuntSpinResult,
} from '../TreasureHuntDataProvider';
import {
  boardControls,
  spotsCount,
  TreasureHuntBoardUiControl,
  type TreasureHuntMainUiControl,
  TreasureHuntMiniGameUiControl,
} from './treasureHuntControls';

export enum BoardStepFinishedType {
  StepFinished,
  BoardFinished,
}
/** How a spin has ended, and the wheels that are left. */
export class BoardStepFinishedInfo {
  readonly availableWheelsCount: number;

  constructor(
    readonly stepFinishedType = BoardStepFinishedType.StepFinished,
    balance?: ExtraPickBalance,
  ) {
    this.availableWheelsCount = balance?.totalExtraPicksCount ?? 0;
  }
}
export { BoardStepFinishedInfo as StepFinishedAction };

const finishedIf = (isFinished: boolean) =>
  isFinished ? BoardStepFinishedType.BoardFinished : BoardStepFinishedType.StepFinished;
const wedgesOf = (...values: number[]): StepWheelWedge[] => values.map((wedgeValue) => ({ wedgeValue }));

/** One of the hunt's two games, shown in the main screen and played with its wheel. */
export abstract class TreasureHuntGameController extends UiController {
  abstract readonly wedges: readonly StepWheelWedge[];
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
  /** Plays one wheel out. What the server has booked arrives also when the game is closed meanwhile. */
  abstract spinAsync(): Promise<BoardStepFinishedInfo>;

  protected async stopWheelAsync(value: number) {
    const wedge = this.wedges.findIndex(({ wedgeValue }) => wedgeValue === value);
    await this.view.wheel.stopAtAsync(Math.max(0, wedge), this.stopToken);
  }
  protected async showUnlessClosedAsync(text: string, showAsync: (token: CancellationToken) => Promise<void>) {
    await guardAsync(this, text, async () => {
      this.stopToken.throwIfCancellationRequested();
      await showAsync(this.stopToken);
    });
  }
}

/** The wheel tells how many spots the figure jumps, and the last of them pays. */
export class JumpingBoardController extends TreasureHuntGameController {
  readonly wedges = wedgesOf(1, 4, 2, 5, 3, 6);
  private readonly icons = injectIconBuilder(IPlainIconFactory).configure((factory) => factory.setShortText());
  private board!: TreasureHuntBoardUiControl;
  private currentPlayerPosition = 0;

  protected override async onInitializeAsync() {
    const { boardName, position, spots } = this.treasureHuntDataProvider.gameInfo!;
    const type = boardControls[boardName] ?? TreasureHuntBoardUiControl;
    const place = { parent: this.view.nodes.content, token: this.disposeToken };
    this.board = this.owns(await this.controlFactory.createAndInitializeAsync(type, place));
    const { path } = this.board;
    await whenAll(spots.map(({ spotId }) => this.setRewardOnSpot(spotId)));
    this.currentPlayerPosition = position;
    path.standAt(position);
  }
  override async spinAsync() {
    using _hold = this.balanceController.holdBalance();
    this.view.wheel.start();
    const result = await this.treasureHuntDataProvider.spinAsync(this.gameId);
    await this.showUnlessClosedAsync('Could not move the figure', (token) => this.startJumpingAsync(result, token));
    const spot = this.board.path.prizeAt(result.position)!;
    await this.rewardsPresenter.collectAsync(result.reward, spot, { token: this.disposeToken });
    if (!this.stopToken.isCancellationRequested) {
      spot.removeAllChildren();
      this.board.path.setTile(result.position, 'Plain');
    }
    return new BoardStepFinishedInfo(finishedIf(result.isBoardFinished), result.extraPickBalance);
  }
  private async startJumpingAsync({ wedgeValue, position }: TreasureHuntSpinResult, token: CancellationToken) {
    await this.stopWheelAsync(wedgeValue);
    while (this.currentPlayerPosition < position) {
      await this.board.path.jumpToAsync(this.currentPlayerPosition + 1, token);
      this.currentPlayerPosition++;
    }
  }
  private async setRewardOnSpot(spotId: number) {
    const rewards = this.treasureHuntDataProvider.getSpotsRewards(spotId);
    const { path } = this.board;
    const holder = path.prizeAt(spotId);
    if (!holder || !rewards || rewards.isEmpty) return;
    path.setTile(spotId, spotId === spotsCount - 1 ? 'Goal' : 'Prize');
    await this.icons.buildIconsAsync(holder, rewards);
  }
}

/** The wheel tells how many shots are fired at the guardian. His defeat pays the treasure. */
export class GuardianGameController extends TreasureHuntGameController {
  readonly wedges = wedgesOf(1, 3, 2, 4, 1, 2);
  private readonly guardianGameDataProvider = inject(IGuardianGameDataProvider);
  private scene!: TreasureHuntMiniGameUiControl;
  private damage = 0;
  private totalHealth = 0;

  protected override async onInitializeAsync() {
    const { guardian } = this.treasureHuntDataProvider.gameInfo!;
    const place = { parent: this.view.nodes.content, token: this.disposeToken };
    this.scene = this.owns(await this.controlFactory.createAndInitializeAsync(TreasureHuntMiniGameUiControl, place));
    this.totalHealth = guardian?.totalHealth ?? 0;
    this.damage = this.totalHealth - (guardian?.health ?? 0);
    this.scene.setDamage(this.damage, this.totalHealth);
  }
  override async spinAsync() {
    using _hold = this.balanceController.holdBalance();
    this.view.wheel.start();
    const shots = await this.guardianGameDataProvider.getShotInfoAsync(this.gameId);
    await this.showUnlessClosedAsync('Could not show the shots', (token) => this.doShotsAsync(shots, token));
    const showing = { token: this.disposeToken, title: 'Guardian defeated!', context: this.screen };
    if (shots.isDefeated) await this.rewardsPresenter.showAsync(shots.spinRewards, showing);
    else await this.rewardsPresenter.collectAsync(shots.spinRewards, this.scene.nodes.shotPrizeHolder, showing);
    return new BoardStepFinishedInfo(finishedIf(shots.isDefeated), shots.extraPickBalance);
  }
  private async doShotsAsync({ shotCount, damage, isDefeated }: GuardianShotInfo, token: CancellationToken) {
    const { scene } = this;
    await this.stopWheelAsync(shotCount);
    for (let shot = 0; shot < shotCount; shot++) {
      await scene.hero_Shoot_Async(token);
      this.damage += damage / shotCount;
      scene.setDamage(this.damage, this.totalHealth);
      await scene.monster_Hit_Async(token);
    }
    if (isDefeated) await scene.monster_Defeated_Async(token);
  }
}
