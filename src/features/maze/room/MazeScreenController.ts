import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { FormatException } from '#core/errors';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { guardAsync, whenAll } from '#core/tasks/tasks';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BoardGameType } from '#framework/enums/BoardGameType';
import { FeatureType } from '#framework/enums/FeatureType';
import { PurchasePopupResult } from '#framework/enums/PurchasePopupResult';
import { SkuId } from '#framework/enums/SkuId';
import { TransactionSource } from '#framework/enums/TransactionSource';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import {
  ExtraPicksGameCloseTriggerEvent,
  ExtraPickUpdateEvent,
  PicksLeftEvent,
} from '../../common/barGames/barMessages';
import { BoardGameScreenControllerBase } from '../../common/barGames/board/BoardGameScreenControllerBase';
import type { SlotBoardGameStageParams } from '../../common/barGames/board/SlotBoardGameStage';
import { IExtraCurrencyPpProvider } from '../../common/barGames/extraPicks/ExtraCurrencyPaymentPageProvider';
import { MazeDoorState } from '../MazeApi';
import { IMazeCloneControlFactory } from '../mazeClones';
import { IMazeGameService } from '../MazeGameService';
import { MazeCompleteMilestoneParams, type MazeGameState, type MazePickDoorModel } from '../mazeModels';
import { MazeExceptionHandler } from '../mazeServices';
import {
  MazeChestRewardPopupController,
  MazeMilestoneCompletePopupController,
  MazeOutOfKeysDialogController,
  MazeRewardPopupController,
  MazeTutorialController,
  MazeUpgradedPrizePopupController,
} from '../popups/mazePopups';
import { type MazeDoorUiControl, MazeRoomSceneUiControl } from './mazeRoomControls';
import { DoorPickedEvent, MazeDoorsController, MazeTopPanelController } from './mazeRoomParts';
import { MazeWalkthrough } from './MazeWalkthrough';

const boxes: readonly SkuId[] = [SkuId.Collectibles, SkuId.CollectiblesPackageAsync, SkuId.CraftingPackage];

/** Runs one visit to the maze: the doors that the player opens, and what follows each. */
export class MazeScreenController extends BoardGameScreenControllerBase<MazeRoomSceneUiControl> {
  protected readonly turnNames = ['Maze'];
  override readonly handle = handles(this, on(ExtraPickUpdateEvent, this.takeKeys));
  private readonly mazeGameService = inject(IMazeGameService);
  private readonly balanceController = inject(IBalanceController);
  private readonly mazeCloneControlFactory = inject(IMazeCloneControlFactory);
  private readonly featuresChecker = inject(IFeaturesChecker);
  private readonly extraCurrencyPpProvider = inject(IExtraCurrencyPpProvider);
  private readonly picking = this.owns(new LockWithCancellation());
  private readonly createWalkthrough = inject.factory(MazeWalkthrough);
  private topPanel!: MazeTopPanelController;
  private doors!: MazeDoorsController;
  private walkthrough!: MazeWalkthrough;
  private extraKeysAmount = 0;
  private isLastRoom = false;

  constructor(parameters: SlotBoardGameStageParams) {
    super({ view: MazeRoomSceneUiControl, errors: MazeExceptionHandler }, parameters);
  }

  protected override createUiControlAsync() {
    return this.mazeCloneControlFactory.createAndInitializeAsync(MazeRoomSceneUiControl, { token: this.disposeToken });
  }

  protected override async onInitializeAsync() {
    if (this.gameId === 0) return;
    const isBuilt = await guardAsync(this, 'Could not open the maze', () => this.buildScreenAsync());
    if (!isBuilt) this.dropScreen();
  }

  protected override onStop() {
    this.events.sendMessage(new ExtraPicksGameCloseTriggerEvent(this.extraKeysAmount));
    super.onStop();
  }

  protected override handleEvent(event: object) {
    if (!(event instanceof DoorPickedEvent)) return super.handleEvent(event);
    this.runAndForget(this.onDoorPickedAsync(event), 'Could not handle the door');
    return true;
  }

  // Opening

  private async buildScreenAsync() {
    const token = this.disposeToken;
    const [state] = await whenAll([this.readStateAsync(), this.createScreenAsync()]);
    const { view } = this;
    this.topPanel = await this.controllerFactory.createEx(MazeTopPanelController, view).buildAsync(token);
    this.doors = await this.controllerFactory.createEx(MazeDoorsController, view).buildAsync(token);
    this.addController(this.topPanel);
    this.addController(this.doors);
    this.walkthrough = this.createWalkthrough(view);
    this.showRoom(state, await this.buildRoomAsync(state));
    this.walkthrough.showHint();
    view.onOpened.addOnce(this.introduceAsync, this, 'Could not introduce the maze');
    view.closeClicked.add(this.closeScreen, this);
    view.roomClicked.add(this.onRoomClicked, this);
    this.servePresses(view.infoClicked, this.showInfoAsync, 'Could not explain the maze');
    this.servePresses(view.extraKeysClicked, this.onExtraKeysClicked, 'Could not offer keys');
    return true;
  }

  private async readStateAsync() {
    const state = await this.mazeGameService.getGameStateAsync(this.gameId, this.disposeToken);
    if (!state.isRoomsDataValid) throw new FormatException('The maze has no valid room');
    return state;
  }

  private async buildRoomAsync(state: MazeGameState) {
    await this.topPanel.showGoalAsync(state);
    return await this.doors.createDoorsAsync(state);
  }

  /** Changes the room and its doors at once: the doors of the last room don't belong before the new walls. */
  private showRoom(state: MazeGameState, doors: MazeDoorUiControl[]) {
    const { roomNumber, roomsCount } = state.gameProgress!;
    this.isLastRoom = roomNumber === roomsCount;
    this.view.setRoom(roomNumber, roomsCount);
    this.view.setLook(roomNumber);
    this.setKeys(state.extraPickBalance?.totalExtraPicksCount ?? 0);
    this.doors.showDoors(state, doors);
    const progress = (roomNumber - 1) / roomsCount;
    this.runAndForget(this.view.updateProgressAsync(progress, this.disposeToken), 'Could not show the progress');
  }

  private async introduceAsync() {
    if (!this.walkthrough.isIntroductionDue) return;
    await this.showInfoAsync();
    await this.walkthrough.endIntroductionAsync();
  }

  // Doors

  private async onDoorPickedAsync({ position }: DoorPickedEvent) {
    try {
      await this.pickDoorAsync(position);
    } catch (error) {
      if (isCanceled(error)) return;
      await this.handleException('Exception occured in Maze Screen while handling event.', error);
      // The door may have been paid although its answer was lost.
      await this.balanceController.synchronizeUserBalanceAsync();
      this.closeScreen();
    }
  }

  private async pickDoorAsync(position: number) {
    using _press = this.picking.firstOnly();
    if (this.extraKeysAmount < 1) return await this.showDisabledDialog();
    {
      using _hold = this.balanceController.holdBalance();
      this.doors.rattle(position);
      let isBooked = false;
      const openAsync = async (pick: MazePickDoorModel, _token: CancellationToken, isRepeat: boolean) => {
        isBooked = isRepeat;
        this.setKeys(pick.extraPicksAmount);
        await guardAsync(this, 'Could not open the door', () => this.doors.openDoorAsync(pick.mazeDoorStateVo));
        if (pick.mazeDoorStateVo.state === MazeDoorState.NextRoom) await this.showWayOnAsync(pick);
      };
      const pick = await this.mazeGameService.picks.runAsync([this.gameId, position], openAsync, this.stopToken);
      await this.showPickResultPopup(pick, isBooked);
      this.runAndForget(this.renewHintAsync(), 'Could not show the next hint');
    }
    this.stopToken.throwIfCancellationRequested();
    if (this.extraKeysAmount < 1) await this.showDisabledDialog();
  }

  private async renewHintAsync() {
    await this.walkthrough.endHintAsync();
    this.stopToken.throwIfCancellationRequested();
    this.walkthrough.showHint();
  }

  private async showPickResultPopup(pick: MazePickDoorModel, isBooked: boolean) {
    const { state } = pick.mazeDoorStateVo;
    if (state === MazeDoorState.Multiplier) await this.showUpgradedPrizeRewardPopup();
    else if (state === MazeDoorState.NextRoom) await this.goToNextRoomAsync(pick, isBooked);
    else await this.showRewardPopup(pick, isBooked);
  }

  private async showRewardPopup({ rewards, mazeDoorStateVo }: MazePickDoorModel, isBooked: boolean) {
    const { existingRewards } = rewards;
    if (!existingRewards.length) return;
    const door = this.doors.doorAt(mazeDoorStateVo.position)?.nodes.doorPrizeHolder;
    const isBox = existingRewards.length === 1 && boxes.includes(existingRewards[0]!);
    await this.handOverAsync(rewards, isBooked, door, async () => {
      if (isBox) await this.showChildAsync(MazeChestRewardPopupController, rewards);
      else await this.showChildAsync(MazeRewardPopupController, rewards);
    });
  }

  private async showUpgradedPrizeRewardPopup() {
    const milestone = await this.mazeGameService.upgradeCurrentMilestoneAsync(this.gameId, this.stopToken);
    if (!milestone) return;
    await this.showChildAsync(MazeUpgradedPrizePopupController);
    await this.topPanel.upgradeMilestoneAsync(milestone, milestone.isLastMilestone);
  }

  private async showWayOnAsync(pick: MazePickDoorModel) {
    const { stopToken } = this;
    const door = this.doors.doorAt(pick.mazeDoorStateVo.position);
    if (door) {
      await guardAsync(this, 'Could not show the way on', () => this.view.flyToProgressAsync(door.rootNode, stopToken));
    }
    stopToken.throwIfCancellationRequested();
    if (!pick.isMilestoneCompleted()) return;
    const parameters = new MazeCompleteMilestoneParams(pick.rewards, this.isLastRoom);
    await this.showChildAsync(MazeMilestoneCompletePopupController, parameters);
  }

  private async goToNextRoomAsync(pick: MazePickDoorModel, isBooked: boolean) {
    if (pick.isMilestoneCompleted()) await this.handOverAsync(pick.rewards, isBooked);
    const buildAsync = async () => {
      const state = await this.readStateAsync();
      return { state, doors: await this.buildRoomAsync(state) };
    };
    const [{ state, doors }] = await whenAll([buildAsync(), this.view.roomStates_Walk_Async(this.stopToken)]);
    this.showRoom(state, doors);
    this.view.roomStates_Stay();
  }

  /** The server has booked the rewards, so they arrive whatever becomes of the popup. */
  private async handOverAsync(
    rewards: SkuRewards,
    isBooked: boolean,
    from = this.view.nodes.doorsHolder,
    showAsync?: () => Promise<unknown>,
  ) {
    await guardAsync(this, 'Could not show the prize', async () => {
      this.stopToken.throwIfCancellationRequested();
      await showAsync?.();
    });
    await this.rewardsPresenter.collectAsync(rewards, from, { token: this.disposeToken, isBooked });
    this.stopToken.throwIfCancellationRequested();
  }

  // Keys

  private async onExtraKeysClicked() {
    if (this.isPaymentPageEnabled) await this.showPaymentPageAsync(TransactionSource.MazeExtraKeysPurchaseFromBoard);
    else this.view.statesTooltipSoldOut_ShowTooltip();
  }

  private async showDisabledDialog(): Promise<void> {
    this.stopMusic();
    const choice = await this.showChildAsync(MazeOutOfKeysDialogController, this.isPaymentPageEnabled);
    this.playMusic();
    if (choice !== 'buyBtn') return this.closeScreen();
    await this.showPaymentPageAsync(TransactionSource.MazeExtraKeysPurchaseFromOutOfKeysPopup);
    if (this.extraKeysAmount < 1) await this.showDisabledDialog();
  }

  private async showPaymentPageAsync(source: TransactionSource) {
    await guardAsync(this.log, 'Could not sell keys', async () => {
      const result = await this.extraCurrencyPpProvider.executeXBlastPaymentPage(this, source, this.screen);
      if (result !== PurchasePopupResult.Purchased) return;
      await this.featuresChecker.getFeatureStatusesAsync([FeatureType.MazePaymentPage], this.stopToken);
      // The push that tells of bought keys may be late or lost.
      const { extraPickBalance } = await this.readStateAsync();
      this.setKeys(extraPickBalance?.totalExtraPicksCount ?? this.extraKeysAmount);
    });
  }

  private get isPaymentPageEnabled() {
    return this.featuresChecker.isEnabled(FeatureType.MazePaymentPage);
  }

  private takeKeys({ update }: ExtraPickUpdateEvent) {
    if (this.boardScreen && update.gameType === BoardGameType.Maze) this.setKeys(update.currentAmount);
  }

  private setKeys(amount: number) {
    this.extraKeysAmount = amount;
    this.topPanel.updateExtraKeys(amount);
    this.events.sendMessage(new PicksLeftEvent(BoardGameType.Maze, amount));
  }

  /** A press beside the doors shows again what to do. */
  private onRoomClicked() {
    this.view.hint_Pick();
  }

  private async showInfoAsync() {
    await this.showChildAsync(MazeTutorialController);
  }
}
