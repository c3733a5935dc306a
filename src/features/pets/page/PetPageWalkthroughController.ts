import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { UiController } from '#app/ui/controllers/UiController';
import { errorPopup } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { isCanceled } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import type { PetCharacterController } from '../character/PetCharacterController';
import type { PetWalkthroughCharacterUiControl } from '../character/petCharacterControls';
import { PetExceptionHandler } from '../data/PetExceptionHandler';
import type { PetHappinessMeterController } from '../happiness/PetHappinessMeterController';
import * as asked from '../petMessages';
import type { PetProgressPanelController } from '../progress/PetProgressPanelController';
import { PetIntroWalkthroughController } from '../walkthrough/PetIntroWalkthroughController';
import { answerEvent } from './answerEvent';
import type { PetLevelBackgroundUiControl } from './pageControls';
import type { PetGamePassIndicatorController } from './PetGamePassIndicatorController';
import type { PetMainPageUiControl } from './PetMainPageUiControl';
import type { PetPageProgress } from './PetPageProgress';
import type { PetPrizesController } from './PetPrizesController';
import type { PetTopPanelController } from './PetTopPanelController';

/** What the walkthrough shows of the page, step by step. */
export interface PetPageParts {
  readonly page: PetMainPageUiControl;
  readonly progress: PetPageProgress;
  readonly prizes: PetPrizesController;
  readonly character: PetCharacterController;
  readonly topPanel: PetTopPanelController;
  readonly progressPanel: PetProgressPanelController;
  readonly background: PetLevelBackgroundUiControl | undefined;
  readonly gamePassIndicator: PetGamePassIndicatorController | undefined;
  readonly happinessMeter: PetHappinessMeterController | undefined;
}

/** Shows a new player around, and does on the page what the steps ask for. It ends with the last step. */
export class PetPageWalkthroughController extends UiController {
  readonly handleError = errorPopup(PetExceptionHandler);
  private readonly controllerFactory = inject(IControllerFactory);
  private walkthrough: PetIntroWalkthroughController | undefined;

  constructor(private readonly parts: PetPageParts) {
    super();
  }

  protected override async onStartAsync() {
    const { page, progress, character, topPanel, background } = this.parts;
    const { feedBtnHolder } = character.character.nodes;
    const steps = {
      fadeTopPanel: (isFaded: boolean) => topPanel.fade(isFaded),
      fadeProgressBar: (isFaded: boolean) => (page.nodes.progressPanelHolder.visible = !isFaded),
      toggleBackgroundSound: (isOn: boolean) => (isOn ? background?.playSound() : background?.sounds_SoundOff()),
      toggleFeedButton: (isShown: boolean) => (feedBtnHolder.visible = isShown),
      hasTreats: () => progress.current.treatPoints > 0,
    };
    const builder = this.controllerFactory.createEx(PetIntroWalkthroughController, steps).withContext(this.screen);
    const walkthrough = await builder.withCanvas(page.nodes.popupHolder).buildAsync(this.disposeToken);
    this.walkthrough = walkthrough;
    this.addController(walkthrough);
    this.owns(character.feedButton.nameTyped.add(walkthrough.restartNameAutoAccept, walkthrough));
    try {
      await withCancellation(walkthrough.result, this.disposeToken);
    } finally {
      if (!this.isDisposed) {
        topPanel.fade(false);
        this.parts.gamePassIndicator?.setVisibleState(true);
      }
    }
  }

  /** The player has named the pet. */
  async onNamedAsync(): Promise<void> {
    this.walkthrough?.cancelNameAutoAccept();
    if (this.walkthrough?.waitingForName) await this.walkthrough.proceedToNextStep();
  }

  /** The pet is being fed, or could not be. */
  askToFeed(isAsking: boolean) {
    this.walkthrough?.askToFeed(isAsking);
  }

  async onFedAsync(): Promise<void> {
    if (this.walkthrough?.waitingForFeed) await this.walkthrough.proceedToNextStep();
  }

  // What the steps ask for.

  protected override handleEvent(event: object): boolean {
    return answerEvent(this.answers, event) || super.handleEvent(event);
  }

  private readonly answers = handles(
    this,
    on(asked.PetWalkthroughNameCharacterEvent, ({ petDefaultName }) => {
      const { character, progress } = this.parts;
      character.feedButton.showToEnterName(petDefaultName || progress.current.petName);
    }),
    on(asked.PetWalkthroughNameAcceptEvent, this.acceptNameAsync),
    on(asked.PetWalkthroughShowCharacterEvent, ({ petCharacter }) => this.petWalkthroughRevealCharacter(petCharacter)),
    on(asked.PetWalkthroughShowUiEvent, () => this.parts.page.setSidesHidden(false)),
    on(asked.PetWalkthroughHighlightMilestonesEvent, ({ showHighlight }) =>
      this.parts.progressPanel.highlightMilestones(showHighlight),
    ),
    on(asked.PetWalkthroughShowLevelRewardsEvent, this.showLevelRewardsAsync),
    on(asked.PetWalkthroughTriggerHighlightEvent, ({ highlightOn }) => this.parts.topPanel.highlight(highlightOn)),
    on(asked.PetWalkthroughSweetPassShowEvent, () => this.parts.gamePassIndicator?.setVisibleState(true)),
    on(asked.PetWalkthroughHappinessMeterSetProgressEvent, ({ progressValue }) =>
      this.parts.happinessMeter?.setProgress(progressValue),
    ),
    on(asked.PetWalkthroughHappinessMeterRiseEvent, () => this.parts.happinessMeter?.happinessMeterRise()),
    on(asked.PetWalkthroughHappinessMeterFallEvent, () => this.parts.happinessMeter?.happinessMeterFall()),
    on(asked.PetWalkthroughHappinessMeterHideEvent, () => this.parts.happinessMeter?.setProgress(0)),
    on(asked.PetWalkthroughBonusEvent, () => this.parts.character.rubBellyAsync()),
  );

  /** A player whose name cannot be kept may leave. */
  private async acceptNameAsync() {
    const { character, page } = this.parts;
    try {
      await character.feedButton.changePetNameAsync(true);
    } catch (error) {
      if (!this.isDisposed && !isCanceled(error)) page.setCloseButtonHidden(false);
      throw error;
    }
  }

  private async petWalkthroughRevealCharacter(hatched: PetWalkthroughCharacterUiControl | undefined) {
    const { character, progress } = this.parts;
    if (hatched) await character.giveCharacterOutOfEgg(hatched, progress.current);
    else await character.setClubProgress(progress.current);
  }

  private async showLevelRewardsAsync() {
    await this.parts.prizes.previewMainLevelWheelAsync();
    await this.walkthrough?.proceedToNextStep();
  }
}
