import { handles, on } from '#core/bus/handles';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { DisposableStore } from '#core/DisposableStore';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, runAndForget } from '#core/tasks/tasks';
import { SlotEventsWin } from '../../core/messages/slotMessages';
import { BetEventsBetChanged } from '../../screen/bets/betMessages';
import { IFeatureFooter } from '../../screen/footer/footerFacets';
import { UntoldWin } from '../../wins/spins/UntoldWin';
import { ProgressiveStateExtensions } from '../progress/ProgressiveStateExtensions';
import { IProgressIconsController, ProgressPanelComponent, ProgressPanelModule } from '../progress/progressPanel';
import { EnabledPeriodEndedEvent, EnabledPeriodTimer } from '../timers/EnabledPeriodTimer';
import {
  PuzzleProgressBetIds,
  PuzzleProgressFeatureActivationFactory,
  PuzzleProgressFeatureEventsActivated,
  PuzzleProgressFeatureStatus as Status,
} from './puzzleActivation';
import { PuzzleProgressFeatureView } from './PuzzleProgressFeatureView';
import { PuzzleProgressPanel, prizeOf } from './PuzzleProgressPanel';

/** Shows the puzzle while the answers have its progressive state, and lets the player raise the bet for it. */
export class PuzzleProgressPanelComponent extends ProgressPanelComponent {
  readonly handle = handles(
    this,
    on(PuzzleProgressFeatureEventsActivated, this.handlePuzzleProgressFeatureEventsActivated),
    on(EnabledPeriodEndedEvent, this.deinitializeFeature),
    on(BetEventsBetChanged, this.activateFeatureByBet),
  );
  private readonly puzzle = inject(PuzzleProgressPanel);
  private readonly activation = inject(PuzzleProgressFeatureActivationFactory).create();
  private readonly timer = inject(EnabledPeriodTimer);
  private readonly footer = inject(IFeatureFooter);
  private readonly untold = inject(UntoldWin);
  private readonly listening = new DisposableStore();
  private areButtonsEnabled = true;
  private isLocked = false;

  override initialize() {
    super.initialize();
    // The prize joins the win when its last piece has arrived, as a jackpot does with its popup.
    const { amountOf } = this.untold;
    this.untold.amountOf = (response) =>
      amountOf(response) + prizeOf(ProgressiveStateExtensions.find(response, this.progressiveId));
  }

  override subscribe() {
    const { eventAggregator, slotState } = this.machineEnvironment;
    eventAggregator.addListener(this, true);
    this.listening.add(this.footer.onBigButtonsEnableChanged.add(this.onButtonsEnableChanged, this));
    this.listening.add(slotState.startFreeSpins.add(this.panelLock, this));
    this.listening.add(slotState.stopFreeSpins.add(this.unlockPanel, this));
  }

  slotStarted() {
    if (this.isActive) this.initializeFeature();
    if (this.hasPendingBonus) runAndForget(this.restoreBonusAsync(), this, 'Could not go on after the bonus');
  }

  override async run(token: CancellationToken) {
    if (this.currentResponse.freeSpins.count > 0 && this.previousResponse?.freeSpins.count) return;
    if (!this.isActive) {
      this.deinitializeFeature();
    } else if (this.isShown) {
      await super.run(token);
      if (prizeOf(this.progressiveState)) this.untold.tell(this.currentResponse);
    } else {
      this.initializeFeature();
    }
  }

  override unsubscribe() {
    this.machineEnvironment.eventAggregator.removeListener(this);
    this.listening.dispose();
    this.deinitializeFeature();
  }

  private get isActive() {
    return this.progressiveState !== undefined;
  }

  private get isShown() {
    return this.puzzle.progressFeatureStatus !== Status.NotAllowed;
  }

  private initializeFeature() {
    if (this.isShown) return;
    this.puzzle.progressFeatureStatus = Status.Deactivated;
    this.puzzle.restore(this.progressiveState);
    this.puzzle.featureView.showFeature();
    this.activateFeatureByBet();
    this.puzzle.featureView.initializeTimer(this.timer);
  }

  private deinitializeFeature() {
    if (!this.isShown) return;
    this.puzzle.progressFeatureStatus = Status.NotAllowed;
    this.puzzle.featureView.deinitialize();
  }

  private async restoreBonusAsync() {
    const { eventAggregator, cancellationTokenSource } = this.machineEnvironment;
    const wasActive = this.isActive;
    await guardAsync(this, 'Could not restore the bonus', () => {
      this.initializeFeature();
      return this.playBonusAsync();
    });
    if (cancellationTokenSource.token.isCancellationRequested) return;
    if (!wasActive) this.deinitializeFeature();
    eventAggregator.sendMessage(
      new SlotEventsWin(this.currentResponse.winAmount, this.currentResponse.freeSpinsAmount),
    );
    this.gameStateMachine.resume();
  }

  private handlePuzzleProgressFeatureEventsActivated() {
    if (!this.activation.tryIncreaseFeature()) return;
    const { betManager, eventAggregator } = this.machineEnvironment;
    eventAggregator.sendMessage(new BetEventsBetChanged(betManager.featureValue, betManager.totalFeatureValue));
    this.activateFeatureByBet();
  }

  private activateFeatureByBet() {
    if (!this.isShown) return;
    const { status } = this.activation;
    const isFree = this.areButtonsEnabled && !this.isLocked;
    this.puzzle.progressFeatureStatus = status;
    const isOpenInAutoSpins = this.puzzle.opensInAutoSpins && this.machineEnvironment.slotState.isAutospins;
    this.puzzle.featureView.enableMap(isFree || (isOpenInAutoSpins && !this.isLocked));
    this.puzzle.featureView.enableFeatureActivation(
      isFree && this.activation.getNextCollectibleLevelBetId() >= 0,
      status,
    );
  }

  private onButtonsEnableChanged(areEnabled: boolean) {
    this.areButtonsEnabled = areEnabled;
    this.activateFeatureByBet();
  }

  private panelLock() {
    this.isLocked = true;
    this.activateFeatureByBet();
  }

  private unlockPanel() {
    this.isLocked = false;
    this.activateFeatureByBet();
  }
}

/** All that `PuzzleProgressPanelComponent` needs. A machine registers its own bonus or panel after it. */
export class PuzzleProgressModule extends Module {
  constructor(private readonly betIds = new PuzzleProgressBetIds(2, 4, 6)) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder.registerModule(new ProgressPanelModule([], PuzzleProgressFeatureView));
    builder.register(PuzzleProgressBetIds, () => this.betIds);
    builder.register(IProgressIconsController, (scope) => scope.resolve(PuzzleProgressPanel));
  }
}
