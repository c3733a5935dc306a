/*
 * Carries a pet page from one feeding to the next. The answer to a feeding goes out as an event,
 * and the handler of that event moves the bar, shows the prizes and then either settles on the new
 * progress or goes through a level change. Prizes are grouped by the place of their milestone, go
 * to a popup or a wheel, and are confirmed to the server once shown. The methods share
 * `_progressModel`, which is replaced as progress is shown or read afresh, while locks keep
 * feedings, prizes, updates and resets from overlapping with their own kind. The panels, observers
 * and character are not set here: a subclass supplies them, and the character must be there before
 * a feeding is handled.
 */
import type { GamePassUserStateModel } from '#app/services/gamePass/GamePassUserStateModel';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ViewController } from '#app/ui/controllers/ViewController';
import { IOverlayController } from '#app/ui/overlay/IOverlayController';
import { inject } from '#core/di/inject';
import { messageOf } from '#core/errors';
import { isCanceled } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import type { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { guardAsync, whenAll, withCancellation } from '#core/tasks/tasks';
import { LaneType } from '#framework/api/milestones/milestoneRecords';
import { NO_CLAIM, type PetClaimedReward, PetClubProgressData, PetMood } from '#framework/api/pets/petRecords';
import { errorCodeOf } from '#framework/api/pipeline/apiErrors';
import { WheelSkuData } from '#framework/api/rewards/skuData';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import type { WheelInfoDto } from '#framework/api/wheels/wheelRecords';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { InAppEvents } from '#framework/enums/InAppEvents';
import { SkuId } from '#framework/enums/SkuId';
import { WheelType } from '#framework/enums/WheelType';
import { IFeaturesErrorsEventStream } from '#framework/services/eventstream/IFeaturesErrorsEventStream';
import { IInAppDataProvider } from '#framework/services/inapp/InAppDataProvider';
import { InAppUtils } from '#framework/services/inapp/InAppUtils';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { IBundlesService } from '../../common/bundles/BundlesService';
import { ForcedInAppsReceivedEvent } from '../../common/inApp/inAppMessages';
import { IMilestoneManager } from '../../common/milestones/MilestoneService';
import { IWheelService } from '../../common/progress/wheel/WheelService';
import type { DailyQuestsInnerIndicatorController } from '../../common/quests/DailyQuestsInnerIndicatorController';
import type { PetCharacterController } from '../character/PetCharacterController';
import { holdBalance } from '../data/holdBalance';
import { IPetDataProvider } from '../data/PetClubProgressProvider';
import { type BubbleChatTriggerType, ClubMilestoneStatus, ClubMilestoneType } from '../data/petEnums';
import { IPetFeaturesChecker } from '../data/petFeatureCheckers';
import {
  PetCharacterModel,
  type PetClubProgressModel,
  PetClubUpdateProgressModelV3,
  type PetMainPageControllerResult,
  type PetMilestonesModel,
} from '../data/petModels';
import { IFeatureNameReader } from '../data/petNames';
import { PetWheelExtensions, PetWheelParameters } from '../data/petParameters';
import {
  PetLevelUpEvent,
  PetPassHookClaimedRewardReceivedEvent,
  PetProgressUpdateChangedEvent,
  PetWheelClosedDivingEvent,
} from '../petMessages';
import type { PetProgressPanelController } from '../progress/PetProgressPanelController';
import { PetClaimedRewardsController } from '../progress/rewards/PetClaimedRewardsController';
import {
  PetClaimedRewardModel,
  PetClaimedRewardPopupControllerParams,
  PetClaimedRewardsCheckParams,
  PetRewardLanePredicates,
} from '../progress/rewards/petRewardModels';
import { IPetWalkthroughInfoProvider } from '../walkthrough/petWalkthroughServices';
import { PetWheelController } from '../wheel/PetWheelController';
import { PetCompleteFeaturePopupController } from '../world/petWorldControllers';
import type { IPetProgressObserver } from './IPetProgressObserver';
import { PetControllerFactory } from './PetControllerFactory';
import type { PetMainPageUiControl } from './PetMainPageUiControl';
import {
  PetFeatureSummaryPopupController,
  PetLevelResetPopupController,
  PetPromotionalMilestonePopupController,
} from './petPagePopups';
import type { PetTopPanelController } from './PetTopPanelController';

/** The server's answer when there is nothing to feed the pet with. */
const noTreats = 409;

/** What happens on the page as the pet goes on: feedings, prizes, wheels, new levels and lost ones. */
export abstract class PetMainPageFlows extends ViewController<PetMainPageUiControl, PetMainPageControllerResult> {
  protected readonly controllerFactory = inject(IControllerFactory);
  protected readonly petControllerFactory = inject.factory(PetControllerFactory)();
  protected readonly petDataProvider = inject(IPetDataProvider);
  protected readonly featuresChecker = inject(IPetFeaturesChecker);
  protected readonly walkthroughInfoProvider = inject(IPetWalkthroughInfoProvider);
  protected readonly featureNameReader = inject(IFeatureNameReader);
  protected readonly balance = inject(IBalanceController);
  private readonly overlays = inject(IOverlayController);
  private readonly wheelService = inject(IWheelService);
  private readonly bundlesService = inject(IBundlesService);
  private readonly milestoneManager = inject(IMilestoneManager);
  private readonly inApps = inject(IInAppDataProvider);
  private readonly errorsEventStream = inject(IFeaturesErrorsEventStream);
  /**
   * Its count tells whether an update loop is running: at zero, a new update is left in
   * `nextUpdate` for that loop to pick up.
   */
  private readonly _updateObserversLock = this.owns(new LockWithCancellation());
  /** Held from the press until the pet has eaten and the player has all that this brings. */
  private readonly feeding = this.owns(new LockWithCancellation());
  /** Held while prizes show. */
  protected readonly prizes = this.owns(new LockWithCancellation());
  /**
   * Ids of the prizes that this page object has shown. The set is not stored, so a new page begins
   * with an empty one and goes by what the server still reports.
   */
  private readonly shownPrizes = new Set<string>();
  /**
   * Set while a prize popup is open and cleared before the next place is shown, so it tells
   * whether the pass was bought during that one step.
   */
  private hasHookedPass = false;
  /**
   * Held from the reset popup until the relegated level has been handed to the page. A second
   * request in that time is dropped, not queued.
   */
  private readonly resetting = this.owns(new LockWithCancellation());
  /**
   * Room for one waiting update, not a queue: a newer one overwrites an older one that has not
   * begun.
   */
  private nextUpdate: (() => Promise<unknown>) | undefined;

  /**
   * Replaced after the observers have shown a progress, or at once when fresh data is read. A flow
   * that compares old with new must take its reference before its first await.
   */
  protected _progressModel!: PetClubProgressModel;
  protected _gamePassUserState: GamePassUserStateModel | undefined;
  /** Ends a wash-me flow, for which other popups wait. */
  protected _washMeFlowCompletionSource: TaskCompletionSource | undefined;
  protected characterController!: PetCharacterController;
  protected _topPanelController: PetTopPanelController | undefined;
  protected _progressPanelController: PetProgressPanelController | undefined;
  protected questsIndicator: DailyQuestsInnerIndicatorController | undefined;
  protected readonly _updateProgressObservers: IPetProgressObserver[] = [];
  /**
   * Follows the last feeding whose outcome reached an open page. An error sets it before the close
   * button is brought up to date; leaving the page changes nothing.
   */
  protected hasFeedingFailed = false;
  /**
   * The wheel on which the main prizes are counted. `updateMainPrizeWedgesNumber` sets it before
   * it asks for the count and the kind; without a wheel the count is 0.
   */
  private _mainLevelWheel: WheelInfoDto | undefined;

  protected get isPassActive() {
    return !!this._gamePassUserState?.isActive;
  }
  protected abstract setCloseButtonState(progress: PetClubProgressModel, ignoresWalkthrough?: boolean): Promise<void>;
  protected abstract showBubbleChatAsync(trigger: BubbleChatTriggerType, argument?: unknown): Promise<void>;
  /** What the new level adds to the page. */
  protected abstract showNewPartsAsync(): Promise<void>;

  // Feeding.

  protected async feedAsync(): Promise<void> {
    // A second press waits here for its turn. The two `using` resources are released in reverse
    // order, the balance first and this lock last, so the next feeding starts after the hold of
    // this one has ended.
    using _feeding = await this.feeding.lockAsync(this.disposeToken);
    // The prizes are booked at once, and shown one after the other.
    using _ = holdBalance(this.balance, this.disposeToken);
    try {
      const model = await this.petDataProvider.feedPetAsync();
      // The server has fed the pet but the page is gone, so the event that would start animations
      // is not sent. The balance is still brought up to date.
      if (this.isDisposed) return await this.balance.synchronizeUserBalanceAsync();
      this.hasFeedingFailed = false;
      await this.events.sendMessageAsync(new PetProgressUpdateChangedEvent(model));
    } catch (error) {
      // The next visit shows what has come of it.
      if (this.isDisposed) return this.log.warn('The player has left before the pet was fed', error);
      this.hasFeedingFailed = true;
      await this.setCloseButtonState(this._progressModel);
      if (errorCodeOf(error) === noTreats) {
        // They were fed on another device, or by a press whose answer was lost.
        this.petDataProvider.outdate();
        // Comes first because the unseen prizes are placed by the milestones of `_progressModel`,
        // which this refreshes. If there were prizes to show, the refusal ends here; otherwise the
        // error goes on to the caller like the others.
        await this.updateMilestonesStateAsync();
        if (await this.showUnseenPrizesAsync()) return;
      }
      throw error;
    }
  }
  /**
   * Errors of the display end here: a cancellation passes silently, and anything else is logged as
   * a feature error. A failed display is therefore not taken for a failed feeding.
   */
  protected async handlePetProgressUpdateChangedEvent({ model }: PetProgressUpdateChangedEvent): Promise<void> {
    try {
      await this.setClubUpdateProgressModel(model);
    } catch (error) {
      if (isCanceled(error)) return;
      const text = `PetMainPageController Failed with exception${messageOf(error)}`;
      this.errorsEventStream.logFeatureError(GameErrorsEventType.Pet, text, error);
    }
  }
  private async setClubUpdateProgressModel(model: PetClubUpdateProgressModelV3) {
    // Taken before any await: the prizes belong to the milestones of the level as it was, while
    // `_progressModel` is replaced during this method.
    const before = this._progressModel;
    const last = before.milestones.at(-1);
    // With milestones 1, 2 and 3, a claim for 3 finishes the level and a claim for 2 leaves it
    // open. The pass milestones are not looked at here.
    const isLevelDone = model.claimedRewards.some(({ milestoneId }) => milestoneId === last?.id);
    // Started but not yet awaited, so the pet eats while the progress is fetched and the bar
    // moves.
    const eating = this.characterController.playFeedAnimationAsync(model.treats, model.treatsLimitReached);
    const showProgressAsync = async () => {
      const next = (await this.petDataProvider.getPetClubProgressAsync(this.disposeToken)) ?? before;
      // Once the last milestone is reached, the fetched progress may already be that of the next
      // level. So the old level is shown first, filled from the answer, and `next` is left to
      // `finishLevelAsync`.
      await this.updateProgressObserversAsync(isLevelDone ? before.filled(model) : next, PetMood.Feed);
      return next;
    };
    const [next] = await whenAll([showProgressAsync(), eating]);
    // Comes after the bar and the eating but before the level change, so that the prizes appear on
    // the level where they were won.
    await this.showClaimedRewardsAsync(model.claimedRewards, before);
    this.disposeToken.throwIfCancellationRequested();
    if (isLevelDone) await this.finishLevelAsync(before, next);
    else await this.updateProgressObserversAsync(next, PetMood.Happy);
    await this.updateMilestonesStateAsync();
    // Not awaited, so the bonus animation does not keep the next feeding waiting.
    this.runAndForget(this.showBellyBonusAsync(), 'Could not show the bonus');
    this.questsIndicator?.showDailyQuestsIfPossible();
  }
  private async showBellyBonusAsync() {
    const { before, now } = await this.characterController.readBonusAsync();
    const isFirst = this._progressModel.clubLevel === 1;
    // A bonus that stays the same or drops shows nothing: 10 to 12 is animated, 12 to 12 is not.
    if (now > before) await this.view.showIncreaseBellyBonusAnimation(before, now, isFirst, this.disposeToken);
  }
  /** The pet grows up. After the last level it stays, and its bar begins anew. */
  private async finishLevelAsync(before: PetClubProgressModel, next: PetClubProgressModel) {
    // No higher level has come, so the last one is finished. With level 5 before, a next level of
    // 5 says goodbye here, while 6 goes on below.
    if (next.clubLevel <= before.clubLevel) {
      const goodbye = this.controllerFactory.createEx(PetCompleteFeaturePopupController).withContext(this.screen);
      await goodbye.runAsync(this.disposeToken);
      return this.showReCompletionFlowAsync(next);
    }
    const grown = new PetCharacterModel(next.petName, next.petLevel);
    await this.characterController.showPetChangingAnimationAsync(grown);
    this.events.sendMessage(new PetLevelUpEvent(next.clubLevel));
    // Must come before the wheel count and the in-app messages, which read the new level from
    // `_progressModel`. The last argument tells the observers that the level begins anew.
    await this.updateProgressObserversAsync(next, PetMood.Happy, true);
    await guardAsync(this, 'Could not show the new level', async () => {
      const summary = this.controllerFactory.createEx(PetFeatureSummaryPopupController, next.petLevel);
      await summary.withContext(this.screen).runAsync(this.disposeToken);
    });
    this.runAndForget(this.updateMainPrizeWedgesNumber(), 'Could not read the wheel of the level');
    await guardAsync(this, 'Could not show what is new', () => this.showNewPartsAsync());
    await this.shouldShowInAppAsync();
  }

  /** Shows the progress everywhere. Of several that come meanwhile, the latest is shown next. */
  protected async updateProgressObserversAsync(progress: PetClubProgressModel, mood: PetMood, beginsAnew = false) {
    // If B and C arrive while A is being shown, C overwrites B here and the loop of A then shows
    // C. The calls for B and C return early, so their callers can't take the return as a sign that
    // the progress is visible.
    this.nextUpdate = async () => {
      const { treatsLimitReached } = progress;
      await whenAll(
        this._updateProgressObservers.map((one) =>
          one.updateProgressAsync(mood, progress, treatsLimitReached, false, beginsAnew),
        ),
      );
      // Set after the observers are done, so others read the earlier progress until then. If an
      // observer fails, this line is not reached and the earlier one stays.
      this._progressModel = progress;
      this.characterController.updateButtonState(progress.treatPoints, treatsLimitReached);
      this.runAndForget(this.setCloseButtonState(progress), 'Could not show the close button');
    };
    // No await lies between this check and taking the lock, so no other call can slip in and start
    // a second loop.
    if (!this._updateObserversLock.currentCount) return;
    using _ = this._updateObserversLock.firstOnly();
    while (this.nextUpdate) {
      const update = this.nextUpdate;
      // Emptied before the update runs. Done afterwards, this would wipe out an update that
      // arrived during the await.
      this.nextUpdate = undefined;
      await guardAsync(this, 'Could not show the progress', update);
    }
  }
  protected async showReCompletionFlowAsync(progress: PetClubProgressModel): Promise<void> {
    await guardAsync(this, 'Could not begin the level anew', async () => {
      const { treatsLimitReached, petMood } = progress;
      // The two panels get different moods and flags here, which the shared update of the
      // observers can't give them.
      await this._progressPanelController?.updateProgressAsync(petMood, progress, treatsLimitReached, false, true);
      await this._topPanelController?.updateProgressAsync(PetMood.Feed, progress, treatsLimitReached, true, true);
      // Must precede the popup, which looks for its milestone in `_progressModel`. The close
      // button waits until the popup has closed.
      this._progressModel = progress;
      this.characterController.updateButtonState(progress.treatPoints, treatsLimitReached);
      await this.showPromotionalMilestonePopupAsync();
      this.runAndForget(this.setCloseButtonState(progress), 'Could not show the close button');
    });
  }

  // Milestones and their prizes.

  /** What the player was not shown when it was won. */
  protected async initializePetClubUpdateProgressModel(
    progress: PetClubProgressModel,
  ): Promise<PetClubUpdateProgressModelV3 | undefined> {
    // The unseen prizes are put into the same shape as the answer to a feeding. No claims object
    // gives undefined, but an empty list still gives a model, so callers must check the length
    // too.
    const claimed = await this.petDataProvider.getClaimedRewardsV3Async(this.disposeToken);
    if (!claimed) return undefined;
    const answer = new PetClubProgressData();
    answer.claimedRewards = claimed.rewards;
    answer.treats = progress.treatPoints;
    answer.level = progress.clubLevel;
    answer.goal = progress.maxLevelProgress;
    answer.treatsLimitReached = progress.treatsLimitReached;
    // Cuts off the fraction, so 12.7 becomes 12. Without a next target the field stays as the
    // constructor made it.
    if (progress.nextTarget !== undefined) answer.nextTarget = Math.trunc(progress.nextTarget);
    return new PetClubUpdateProgressModelV3(answer);
  }
  protected async showUnseenPrizesAsync(): Promise<boolean> {
    const unseen = await this.initializePetClubUpdateProgressModel(this._progressModel);
    if (!unseen?.claimedRewards.length) return false;
    using _ = this.balance.holdBalance();
    await this.showClaimedRewardsAsync(unseen.claimedRewards, this._progressModel);
    return true;
  }
  /** Each prize shows once, also when the server tells of it again. */
  protected async showClaimedRewardsAsync(claimed: readonly PetClaimedReward[], progress: PetClubProgressModel) {
    // Taken before the filter below, so a caller that had to wait sees the ids which the one
    // before it has recorded.
    using _ = await this.prizes.lockAsync(this.disposeToken);
    const milestones = [...progress.milestones, ...progress.passMilestones];
    // Prizes of both lanes belong together when their milestones share a goal. If milestone 7 of
    // the default lane and 17 of the pass both have goal 50, their claims get place 50 and show in
    // one step. A milestone not found in the progress uses its id as the place.
    const placeOf = ({ milestoneId }: PetClaimedReward) =>
      milestones.find(({ id }) => id === milestoneId)?.goal ?? milestoneId;
    // An entry without a claim has no id of its own to remember, so it passes each time. A missing
    // id is treated the same way.
    const isNew = ({ id = NO_CLAIM }: PetClaimedReward) => id === NO_CLAIM || !this.shownPrizes.has(id);
    let waiting = claimed.filter(isNew);
    // Places 50, 100, 50 show as two groups: both prizes of 50, then that of 100. The first entry
    // is part of its own group, so the list shrinks with each round unless buying the pass refills
    // it.
    while (waiting[0]) {
      const place = placeOf(waiting[0]);
      const rewards = waiting.filter((one) => placeOf(one) === place);
      waiting = waiting.filter((one) => !rewards.includes(one));
      this.hasHookedPass = false;
      const shown = await this.showPrizeOfMilestoneAsync(rewards, progress);
      // Recorded before the server is told, so a failed confirmation does not bring the prize up
      // again on this page. It must also precede the fresh read below, which is filtered by the
      // same set.
      for (const { id } of shown) if (id) this.shownPrizes.add(id);
      await guardAsync(this, 'Could not tell the server of the shown prizes', () =>
        this.petDataProvider.confirmClaimedRewardsAsync(shown),
      );
      // With the pass, the server has paid what the player had missed so far.
      if (this.hasHookedPass)
        waiting = ((await this.petDataProvider.getClaimedRewardsV3Async(this.disposeToken))?.rewards ?? []).filter(
          isNew,
        );
    }
  }
  /**
   * A wheel opens by itself; all other prizes of a milestone share a popup. Gives what is done with: a wheel that the
   * player has closed before its spin opens again at the next visit.
   */
  private async showPrizeOfMilestoneAsync(
    rewards: readonly PetClaimedReward[],
    progress: PetClubProgressModel,
  ): Promise<readonly PetClaimedReward[]> {
    const wheels = new Map<PetClaimedReward, WheelSkuData>();
    for (const one of rewards) {
      // A reward goes to a wheel when the wheel is the first thing in it. With a wheel further
      // back it stays among the others and on the popup.
      const wheel = wheelIn(await this.petDataProvider.getSkuRewardsOfAsync(one));
      if (wheel) wheels.set(one, wheel);
    }
    const others = rewards.filter((one) => !wheels.has(one));
    // Entries without a claim may appear beside real prizes but do not open a popup by themselves.
    if (others.some(({ id }) => id !== NO_CLAIM)) {
      const canHook = !this.isPassActive && others.some(({ id }) => id === NO_CLAIM);
      await this.showRewardPopupAsync(new PetClaimedRewardModel(others, canHook), progress.petName, progress.petLevel);
    }
    const unspun = new Set<PetClaimedReward>();
    for (const [one, { type, wheelConfigId }] of wheels)
      if (one.id !== NO_CLAIM && !(await this.openWheelAsync(type, wheelConfigId, progress))) unspun.add(one);
    // A wheel without a claim is not opened and still counts as done with. An unspun one is left
    // out, so the caller neither remembers nor confirms it.
    return rewards.filter((one) => !unspun.has(one));
  }
  /** The pass was bought on the popup of a prize, which adds what it has paid for that milestone. */
  protected async onPassHookedAsync(): Promise<void> {
    // Set before the await, so the loop in `showClaimedRewardsAsync` sees it even if the popup
    // closes while the claims are being read.
    this.hasHookedPass = true;
    const claimed = await this.petDataProvider.getClaimedRewardsV3Async(this.disposeToken);
    this.events.sendMessage(new PetPassHookClaimedRewardReceivedEvent(claimed?.rewards));
  }
  protected async showRewardPopupAsync(claimedRewardModel: PetClaimedRewardModel, petName: string, petLevel: number) {
    const token = this.disposeToken;
    const parameters = new PetClaimedRewardPopupControllerParams(
      claimedRewardModel,
      petName,
      petLevel,
      this.isPassActive,
    );
    const flow = await this.petControllerFactory.createRewardPopupFlowControllerAsync(parameters, this.view, token);
    this.addController(flow);
    try {
      await withCancellation(flow.result, token);
    } finally {
      // Runs also when the wait ends by an error or by leaving the page, so the popup does not
      // stay attached.
      this.removeController(flow);
    }
  }
  /** Lets the player have what the pass has brought since. */
  protected async checkClaimedRewardsAsync(): Promise<void> {
    if (!this.featuresChecker.isFeatureEnabled()) return;
    const { petName, petLevel } = this._progressModel;
    const parameters = new PetClaimedRewardsCheckParams(petName, petLevel, this.isPassActive);
    const check = this.controllerFactory.createEx(PetClaimedRewardsController, parameters).withContext(this.view);
    const claimed = await check.runAsync(this.disposeToken);
    if (!claimed.length) return;
    using _ = this.balance.holdBalance();
    // Reads `_progressModel` again instead of using the values from above, as it may have been
    // replaced while the check ran.
    await this.showClaimedRewardsAsync(claimed, this._progressModel);
  }
  protected async updateMilestonesStateAsync(): Promise<void> {
    await guardAsync(this, 'Could not read the milestones', async () => {
      await this.petDataProvider.updateMilestoneStateAsync();
      const fresh = await this.petDataProvider.getPetClubProgressAsync(this.disposeToken);
      // Without a valid answer the page keeps what it has. Otherwise the button and the progress
      // panel are updated directly, without a round through the observers.
      if (!fresh?.isValid) return;
      this._progressModel = fresh;
      this.characterController.updateButtonState(fresh.treatPoints, fresh.treatsLimitReached);
      await this._progressPanelController?.updateMilestonesStatesAsync(fresh);
    });
  }
  /** There is one only while a promotion runs. */
  protected async showPromotionalMilestonePopupAsync(): Promise<void> {
    // Both conditions must hold: a temporary milestone with any other status is not offered.
    const extra = this._progressModel.milestones.find(
      ({ type, status }) => type === ClubMilestoneType.Temporary && status === ClubMilestoneStatus.Future,
    );
    if (!extra) return;
    const lines = [`For a short time there is one more prize at ${extra.goal} treats.`];
    const offer = this.controllerFactory.createEx(PetPromotionalMilestonePopupController, { lines });
    await offer.withContext(this.view).runAsync(this.disposeToken);
  }
  /** The default milestone to which the first claimed prize of that lane belongs. */
  static getRewardedMilestoneTarget(
    claimed: PetClubUpdateProgressModelV3 | undefined,
    milestones: PetMilestonesModel | undefined,
  ): number | undefined {
    // Without a default prize, or when its milestone is not on the default lane, the result is
    // undefined, which callers must tell apart from a target of 0.
    const id = claimed?.claimedRewards.find(PetRewardLanePredicates.isDefaultRewardPredicate)?.milestoneId;
    return milestones?.milestonesOf(LaneType.Default).find((one) => one.id === id)?.target;
  }

  // Wheels.

  /**
   * Opens a wheel that the player has won, and tells whether it was spun. The final one is followed by that of the next
   * level.
   */
  private async openWheelAsync(type: WheelType, wheelId: number, progress: PetClubProgressModel): Promise<boolean> {
    const token = this.disposeToken;
    const wheel = await this.wheelService.getWheelAsync(type, wheelId, token);
    // The following level matters for the final wheel alone. With `progress` at level 5, a `next`
    // of 6 leads to the wheel of that level, while 5 sets the flag that no higher level follows.
    const next = type === WheelType.PetFinal ? await this.petDataProvider.getPetClubProgressAsync(token) : undefined;
    // Dropped from the parameters below if it has the id of the wheel being opened, so the same
    // wheel is not passed on as the next one.
    const nextWheel = next && (await this.getMainLevelWheel(next));
    let isSpun = false;
    const parameters = new PetWheelParameters(
      type,
      wheel,
      progress.clubLevel,
      this._gamePassUserState,
      this.isPassLocked,
      !!next && next.clubLevel <= progress.clubLevel,
      nextWheel?.id === wheel.id ? undefined : nextWheel,
    );
    // A wheel that closes while its spin is still waiting gives false, which keeps its claim
    // unconfirmed.
    await this.showWheelAsync(parameters, undefined, (one) => (isSpun = !one.isSpinWaiting));
    return isSpun;
  }
  /** Shows what can be won on a wheel that is still ahead. */
  protected async previewWheelAsync(type: WheelType, wheelId: number, isLocked: boolean) {
    const wheel = await this.wheelService.getWheelAsync(type, wheelId, this.disposeToken);
    const { clubLevel } = this._progressModel;
    const pass = this._gamePassUserState;
    await this.showWheelAsync(new PetWheelParameters(type, wheel, clubLevel, pass, isLocked, false, undefined, true));
  }
  private get isPassLocked() {
    // With the pass feature switched off nothing counts as locked, even without an active pass.
    return this.featuresChecker.isEnabled(FeatureType.PetGamePass) && !this.isPassActive;
  }
  protected async showWheelAsync(
    parameters: PetWheelParameters,
    created?: (wheel: PetWheelController) => void,
    finished?: (wheel: PetWheelController) => void,
  ): Promise<void> {
    const wheel = await this.buildWheelAsync(parameters);
    this.addController(wheel);
    try {
      created?.(wheel);
      await withCancellation(wheel.result, this.disposeToken);
      finished?.(wheel);
      // Reached after a normal close. If the wait is cancelled or fails, both the `finished`
      // callback and this event are skipped.
      this.dispatchDivingEvent(new PetWheelClosedDivingEvent(parameters.type));
    } finally {
      this.removeController(wheel);
    }
  }
  private async buildWheelAsync(parameters: PetWheelParameters) {
    using _ = this.overlays.showGlobalOverlay({ name: 'PetWheelLoading' });
    // The `await` keeps the overlay up until the wheel is built. If the promise were returned
    // directly, `using` would take the overlay down at once.
    return await this.controllerFactory
      .createEx(PetWheelController, parameters)
      .withContext(this.view)
      .buildAsync(this.disposeToken);
  }
  /** That of the level's last milestone, on the lane in force. */
  protected async getMainLevelWheel({ passMilestones, milestones }: PetClubProgressModel) {
    // An active pass whose lane is empty falls back to the default milestones. If the last
    // milestone does not begin with a wheel, the result is undefined.
    const last = (this.isPassActive && passMilestones.length ? passMilestones : milestones).at(-1);
    const wheel = wheelIn(last?.reward.skuRewards);
    return wheel && this.wheelService.getWheelAsync(WheelType.PetFinal, wheel.wheelConfigId, this.disposeToken);
  }
  protected async getMainPrizeWedgesNumber(): Promise<number> {
    const wedges = this._mainLevelWheel?.wedges ?? [];
    // One diamond wedge is enough to make this a diamond wheel, and its jackpots are then not
    // counted.
    const isMain = this.isDiamondWheel ? PetWheelExtensions.isDiamond : PetWheelExtensions.isJackpot;
    const bundles = await this.bundlesService.getBundlesAsync(wedges.map(({ bundleId }) => bundleId));
    // Counts wedges, not bundles, and leaves out those whose bundle did not come back. Three
    // jackpot wedges with bundles 1, 1 and 2 count as 2 if bundle 2 is missing from the answer.
    return wedges.filter((wedge) => isMain(wedge) && bundles.some(({ id }) => id === wedge.bundleId)).length;
  }
  /** Tells the progress panel how many main prizes the level's wheel has. */
  protected async updateMainPrizeWedgesNumber(): Promise<void> {
    const panel = this._progressPanelController;
    if (!panel) return;
    this._mainLevelWheel = await this.getMainLevelWheel(this._progressModel);
    const count = await this.getMainPrizeWedgesNumber();
    if (this.isDiamondWheel) panel.updateDiamondsNumber(count);
    else panel.updateJackpotsNumber(count);
  }
  private get isDiamondWheel() {
    return !!this._mainLevelWheel?.wedges?.some(PetWheelExtensions.isDiamond);
  }

  // The level's time.

  protected async checkWeeklyTimerCompletionAsync(): Promise<void> {
    if (this._progressModel.isValid && this._progressModel.isLevelTimeOver) await this.showLevelResetPopupAsync();
  }
  /** The time has run out while the page is open. */
  protected async showRelegationTimerCompletedPopupAsync(): Promise<void> {
    // What was fed in time counts, and its prizes come first.
    for (const one of [this.feeding, this.prizes]) (await one.lockAsync(this.disposeToken)).dispose();
    // Read after the wait above, as a feeding may have replaced the model, and before the refresh,
    // which may already describe another pet. The page closes if either of the two is in its final
    // round.
    const { isFinalRound } = this._progressModel;
    this.petDataProvider.outdate();
    const progress = await this.petDataProvider.getPetClubProgressAsync(this.disposeToken);
    if (!progress?.isValid) return;
    this._progressModel = progress;
    if (isFinalRound || progress.isFinalRound) this.view.dismiss(); // The pet has left; another one comes.
    else if (progress.isLevelTimeOver) await this.showLevelResetPopupAsync();
    else await this.updateProgressObserversAsync(progress, PetMood.Regular, true);
  }
  protected async showLevelResetPopupAsync(): Promise<void> {
    // A request is dropped while a walkthrough is available, after the page has gone, or while a
    // reset is under way. No await lies between this check and taking the lock.
    if (this.walkthroughInfoProvider.available || this.isDisposed || !this.resetting.currentCount) return;
    using _ = this.resetting.firstOnly();
    const { clubLevel, petName } = this._progressModel;
    // At level 3 the text says that the pet falls back to level 2; at level 1 there is nothing
    // below, so the level begins anew. The level shown afterwards comes from the answer in
    // `relegateLevelAsync`.
    const fate = clubLevel > 1 ? `falls back to level ${clubLevel - 1}` : 'begins the level anew';
    const lines = [`The week of this level is over, so ${petName} ${fate}.`, 'Feed it in time to go on!'];
    const reset = this.controllerFactory.createEx(PetLevelResetPopupController, { lines });
    await reset.withContext(this.view).runAsync(this.disposeToken);
    if (!this.isDisposed) await this.relegateLevelAsync();
  }
  private async relegateLevelAsync() {
    const progress = await this.petDataProvider.relegateLevelAsync();
    // The server has already answered by now, so leaving the page stops the display and not the
    // relegation.
    this.disposeToken.throwIfCancellationRequested();
    // Without a new progress the page stays as it is. Otherwise the character changes first, and
    // the panels follow.
    if (!progress) return;
    await this.characterController.initializeNextLevelCharacter(
      new PetCharacterModel(progress.petName, progress.petLevel),
    );
    await this.updateProgressObserversAsync(progress, PetMood.Regular, true);
  }

  protected async shouldShowInAppAsync(): Promise<void> {
    const { petLevel } = this._progressModel;
    const all = await this.inApps.getInnAppsAsync(InAppEvents.PetLevelUp, String(petLevel), this.disposeToken);
    // Messages for a marketing area are not forced on the player here. If no others are left,
    // there is nothing for which to wait.
    const messages = all.filter(({ data }) => !InAppUtils.isMarketingAreaInApp(data.type));
    if (!messages.length) return;
    // Checked after the messages have loaded, so a wash-me flow that began meanwhile is waited for
    // as well.
    if (this._washMeFlowCompletionSource)
      await withCancellation(this._washMeFlowCompletionSource.task, this.disposeToken);
    this.events.sendMessage(new ForcedInAppsReceivedEvent(messages));
  }
}

/** The wheel that is the first of the rewards. */
const wheelIn = (rewards: SkuRewards | undefined): WheelSkuData | undefined =>
  rewards?.existingRewards[0] === SkuId.Wheel ? rewards.getRewardByType(WheelSkuData, SkuId.Wheel) : undefined;
