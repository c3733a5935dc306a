import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import { IFramePulse } from '#engine/scene/IFramePulse';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { readAs } from '#framework/api/rewards/readAs';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';
import { ITutorialController } from '#framework/services/tutorials/ITutorialController';
import { IFtueEventStream } from '../../analytics/FtueEventStream';
import { LobbyStageRunEvent } from '../../lobby/lobbyEvents';
import { IStageManager } from '../../stages/IStageManager';
import { IExceptionHandlerFactory } from '../../ui/errors/IExceptionHandlerFactory';
import { IPopupQueue } from '../../ui/popups/IPopupQueue';
import { WalkthroughConstants } from '../ftueConstants';
import { FtueExceptionHandler } from '../FtueExceptionHandler';
import { FtuePathReadyController } from '../FtuePathReadyController';
import {
  FtuePathWalkthroughClickedEvent,
  FtuePathWalkthroughParams,
  FtuePathWalkthroughSubStage,
  FtuePathWalkthroughType,
} from './FtuePathWalkthroughSubStage';

const { FTUE_PATH_TRIGGER, FTUE_PATH_WALKTHROUGH } = WalkthroughConstants;
/** Ends a skip whose server never runs out of steps. */
const mostSteps = 20;
const timeInLobby = 1000;

class WalkthroughStep {
  stepNumber = 0;
  action = '';
  initialAction = '';
  /** The step waits until this trigger is stored. */
  trigger = '';
}

/** Opens the walkthrough in the lobby whenever its next step is due, and has the server count the steps. */
export class FtuePathWalkthroughLauncher {
  readonly handle = handles(
    this,
    on(LobbyStageRunEvent, this.openDueStepAsync),
    on(FtuePathWalkthroughClickedEvent, this.handleClickAsync),
  );
  private readonly stageManager = inject(IStageManager);
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly tutorialController = inject(ITutorialController);
  private readonly gate = inject(FtuePathReadyController);
  private readonly popups = inject(IPopupQueue);
  private readonly userSettingProvider = inject(IUserSettingProvider);
  private readonly exceptionHandler = inject(IExceptionHandlerFactory).create(FtueExceptionHandler);
  private readonly ftueEventStream = inject(IFtueEventStream);
  private readonly framePulse = inject(IFramePulse);
  /** After a failure or a skip the walkthrough stays away until the next start. */
  private isTutorialFailed = false;
  private isSkipClicked = false;
  /** A player who comes back from a machine first sees the lobby for a moment. */
  private shouldDelay = false;
  private nextStep: WalkthroughStep | undefined;

  constructor() {
    this.eventAggregator.addListener(this);
  }

  async openDueStepAsync() {
    if (!this.gate.isFeatureEnabled || this.isTutorialFailed || this.isSkipClicked) return;
    const token = this.stageManager.currentStage.stageCancellationToken;
    await this.tutorialController.updateInProgressTask;
    if (!this.tutorialController.isTutorialAvailable(FTUE_PATH_WALKTHROUGH)) return;
    this.gate.hurry();
    await this.gate.whenReadyAsync(token);
    const step = await this.readDueStepAsync();
    token.throwIfCancellationRequested();
    if (!step) return;
    this.shouldDelay = !!step.trigger;
    await this.openSubStage(this.shouldDelay ? FtuePathWalkthroughType.Milestone : FtuePathWalkthroughType.Welcome);
  }

  async openSubStage(tutorialType: FtuePathWalkthroughType) {
    const token = this.stageManager.currentStage.stageCancellationToken;
    const order = { type: BlockingActionCommandType.FtuePath_Walkthrough, token };
    await guardAsync(this, 'Could not show the walkthrough', async () => {
      if (this.shouldDelay) await GameTimer.wait(timeInLobby, this.framePulse, token);
      await this.popups.openSubStageAsync(order, FtuePathWalkthroughSubStage, this.getParameters(tutorialType));
    });
  }

  async tutorialProceedAsync() {
    try {
      const step = await this.tutorialController.proceedTutorialStepAsync(FTUE_PATH_WALKTHROUGH);
      if (step) {
        this.userSettingProvider.put(FTUE_PATH_TRIGGER, '');
        this.ftueEventStream.updateFtueTutorialStep(FTUE_PATH_WALKTHROUGH, step.stepNumber);
      }
      await this.tutorialController.updateAvailableTutorialsAsync();
    } catch (error) {
      this.isTutorialFailed = true;
      await this.exceptionHandler.handleExceptionWithErrorPopupAsync(error, 'Could not proceed the walkthrough');
    }
  }

  dispose() {
    this.eventAggregator.removeListener(this);
  }

  private getParameters(tutorialType?: FtuePathWalkthroughType) {
    const { nextStep } = this;
    return new FtuePathWalkthroughParams(nextStep?.stepNumber, nextStep?.action, nextStep?.initialAction, tutorialType);
  }

  private async readDueStepAsync() {
    const next = await this.tutorialController.nextTutorialStepAsync(FTUE_PATH_WALKTHROUGH);
    const step = next && Object.assign(readAs(WalkthroughStep, next.data ?? {})!, { stepNumber: next.stepNumber });
    this.nextStep = step;
    return !step?.trigger || step.trigger === this.userSettingProvider.get(String, FTUE_PATH_TRIGGER)
      ? step
      : undefined;
  }

  private async handleClickAsync({ subStage, isSkip }: FtuePathWalkthroughClickedEvent) {
    if (isSkip) return this.skipAsync(subStage);
    await this.tutorialProceedAsync();
    if (subStage.isCompleted) return;
    const goesOn = !this.isTutorialFailed && (await subStage.executePreviousStepAsync());
    if (goesOn && (await guardAsync(this, 'Could not read the next step', () => this.readDueStepAsync()))) {
      subStage.showStep(this.getParameters());
    } else {
      subStage.close();
    }
  }

  private async skipAsync(subStage: FtuePathWalkthroughSubStage) {
    this.isSkipClicked = true;
    await subStage.skipAsync();
    const isLeft = () => !this.isTutorialFailed && this.tutorialController.isTutorialAvailable(FTUE_PATH_WALKTHROUGH);
    for (let count = 0; count < mostSteps && isLeft(); count++) await this.tutorialProceedAsync();
  }
}
