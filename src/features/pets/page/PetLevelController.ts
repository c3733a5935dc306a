import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { UiController } from '#app/ui/controllers/UiController';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { COMPLETED_TASK, guardAsync, withCancellation } from '#core/tasks/tasks';
import { PetMood } from '#framework/api/pets/petRecords';
import { InAppEvents } from '#framework/enums/InAppEvents';
import { IInAppDataProvider } from '#framework/services/inapp/InAppDataProvider';
import { InAppUtils } from '#framework/services/inapp/InAppUtils';
import { ForcedInAppsReceivedEvent } from '../../common/inApp/inAppMessages';
import type { PetCharacterController } from '../character/PetCharacterController';
import { IPetDataProvider } from '../data/PetClubProgressProvider';
import { ClubMilestoneStatus, ClubMilestoneType } from '../data/petEnums';
import { PetCharacterModel, type PetClubProgressModel } from '../data/petModels';
import { PetLevelUpEvent } from '../petMessages';
import type { PetProgressPanelController } from '../progress/PetProgressPanelController';
import { IPetWalkthroughInfoProvider } from '../walkthrough/petWalkthroughServices';
import { PetCompleteFeaturePopupController } from '../world/petWorldControllers';
import {
  PetFeatureSummaryPopupController,
  PetLevelResetPopupController,
  PetPromotionalMilestonePopupController,
} from './petPagePopups';
import type { PetPageProgress } from './PetPageProgress';
import type { PetTopPanelController } from './PetTopPanelController';

/** Lets the pet grow up when a level is done, and fall back when its time is over. */
export class PetLevelController extends UiController {
  private readonly controllerFactory = inject(IControllerFactory);
  private readonly petDataProvider = inject(IPetDataProvider);
  private readonly walkthroughInfoProvider = inject(IPetWalkthroughInfoProvider);
  private readonly inApps = inject(IInAppDataProvider);
  private readonly events = inject(IEventAggregator);
  private readonly resetting = this.owns(new LockWithCancellation());
  /** The level end that the player was told of. Whoever asks the server again until it agrees does not tell it twice. */
  private toldEnd = 0;

  constructor(
    private readonly progress: PetPageProgress,
    private readonly character: PetCharacterController,
    private readonly topPanel: PetTopPanelController,
    private readonly progressPanel: PetProgressPanelController,
  ) {
    super();
  }

  // A level is done.

  /** Tells whether a new level begins. After the last one the pet stays, and its bar begins anew. */
  async finishLevelAsync(before: PetClubProgressModel, next: PetClubProgressModel): Promise<boolean> {
    if (next.clubLevel <= before.clubLevel) {
      await this.runPopupAsync(PetCompleteFeaturePopupController);
      await this.showReCompletionFlowAsync(next);
      return false;
    }
    await this.character.showPetChangingAnimationAsync(new PetCharacterModel(next.petName, next.petLevel));
    this.events.sendMessage(new PetLevelUpEvent(next.clubLevel));
    await this.progress.updateProgressObserversAsync(next, PetMood.Happy, true);
    await this.showSummaryAsync();
    return true;
  }

  /** What the level brings. */
  private async showSummaryAsync(): Promise<void> {
    await guardAsync(this, 'Could not show the prizes of the level', () =>
      this.runPopupAsync(PetFeatureSummaryPopupController, this.progress.current.petLevel),
    );
  }

  async showReCompletionFlowAsync(progress: PetClubProgressModel): Promise<void> {
    await guardAsync(this, 'Could not begin the level anew', async () => {
      const { treatsLimitReached, petMood } = progress;
      await this.progressPanel.updateProgressAsync(petMood, progress, treatsLimitReached, false, true);
      await this.topPanel.updateProgressAsync(PetMood.Feed, progress, treatsLimitReached, true, true);
      this.progress.take(progress);
      await this.showPromotionalMilestonePopupAsync();
    });
  }

  /** There is such a milestone only while a promotion runs. */
  async showPromotionalMilestonePopupAsync(): Promise<void> {
    const extra = this.progress.current.milestones.find(
      ({ type, status }) => type === ClubMilestoneType.Temporary && status === ClubMilestoneStatus.Future,
    );
    if (!extra) return;
    const lines = [`For a short time there is one more prize at ${extra.goal} treats.`];
    await this.runPopupAsync(PetPromotionalMilestonePopupController, { lines });
  }

  /** Shows what the server has to say to the player whose pet has grown, but not while a new bath is being shown. */
  async shouldShowInAppAsync(getBath: () => Promise<unknown> | undefined): Promise<void> {
    const { petLevel } = this.progress.current;
    const all = await this.inApps.getInnAppsAsync(InAppEvents.PetLevelUp, String(petLevel), this.disposeToken);
    const messages = all.filter(({ data }) => !InAppUtils.isMarketingAreaInApp(data.type));
    if (!messages.length) return;
    await withCancellation(getBath() ?? COMPLETED_TASK, this.disposeToken);
    this.events.sendMessage(new ForcedInAppsReceivedEvent(messages));
  }

  // Its time is over.

  async checkWeeklyTimerCompletionAsync(): Promise<void> {
    if (this.progress.current.isLevelTimeOver) await this.showLevelResetPopupAsync();
  }

  /** The time has run out while the page is open. Tells whether the pet has left, so that another one comes. */
  async showRelegationTimerCompletedPopupAsync(): Promise<boolean> {
    const { isFinalRound } = this.progress.current;
    this.petDataProvider.outdate();
    const progress = await this.progress.refreshAsync();
    if (!progress) return false;
    if (isFinalRound || progress.isFinalRound) return true;
    if (progress.isLevelTimeOver) await this.showLevelResetPopupAsync();
    else await this.progress.updateProgressObserversAsync(progress, PetMood.Regular, true);
    return false;
  }

  async showLevelResetPopupAsync(): Promise<void> {
    if (this.walkthroughInfoProvider.available || this.isDisposed || !this.resetting.currentCount) return;
    using _ = this.resetting.firstOnly();
    const end = this.progress.current.levelRemainingTime?.getTime() ?? 0;
    if (end !== this.toldEnd) await this.tellLevelResetAsync();
    this.toldEnd = end;
    if (!this.isDisposed) await this.relegateLevelAsync();
  }

  private async tellLevelResetAsync() {
    const { clubLevel, petName } = this.progress.current;
    const fate = clubLevel > 1 ? `falls back to level ${clubLevel - 1}` : 'begins the level anew';
    const lines = [`The week of this level is over, so ${petName} ${fate}.`, 'Feed it in time to go on!'];
    await this.runPopupAsync(PetLevelResetPopupController, { lines });
  }

  private async relegateLevelAsync() {
    const progress = await this.petDataProvider.relegateLevelAsync();
    this.disposeToken.throwIfCancellationRequested();
    if (!progress) return;
    await this.character.initializeNextLevelCharacter(new PetCharacterModel(progress.petName, progress.petLevel));
    await this.progress.updateProgressObserversAsync(progress, PetMood.Regular, true);
  }

  private async runPopupAsync<A extends unknown[]>(type: new (...values: A) => UiController<any>, ...values: A) {
    const builder = this.controllerFactory.createEx<unknown, A, UiController<any>>(type, ...values);
    await builder.withContext(this.screen).runAsync(this.disposeToken);
  }
}
