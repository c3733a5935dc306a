/*
 * Runs the page of a race from loading to leaving. It refreshes the data, builds the leaderboard
 * and the lanes as child controllers, fills the header, and only then connects the buttons. When
 * the intro animation ends, the walkthrough comes first and the popups of a new mission after it.
 * Later, race events refresh the rank, the leaderboard and the reward state, while a run event
 * makes the page give way to the next run once its own is over.
 */
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ICreateControllerCommand } from '#app/ui/controllers/ICreateControllerCommand';
import { OverlaySettings } from '#app/ui/overlay/OverlaySettings';
import { popup } from '#app/ui/popups/Popup';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { guardAsync, whenAll } from '#core/tasks/tasks';
import { IVurevidDataService } from '../data/VurevidDataService';
import { IVurevidDynamicResourceProvider } from '../data/VurevidDynamicAssets';
import {
  VurevidCloseFeatureOnErrorEvent,
  VurevidRaceUpdatedEvent,
  VurevidRunUpdatedEvent,
} from '../data/vurevidMessages';
import { VurevidRaceDataProvider } from '../data/VurevidRaceDataProvider';
import {
  VurevidBusinessEventStream,
  VurevidExceptionHandler,
  VurevidHowToPopupChecker,
} from '../data/vurevidReporting';
import { VurevidAssetsItemGroup, VurevidAssetsItemType, VurevidEventStreamActions } from '../data/vurevidTypes';
import { IVurevidMissionStartedFlowManager } from '../popups/VurevidMissionStartedFlowManager';
import { VurevidHowToPopupController } from '../popups/vurevidPopupControllers';
import { TurnOfRuns } from './TurnOfRuns';
import { Vurevid2ChestsRankPopupController } from './Vurevid2ChestsRankPopupController';
import { Vurevid2RivalryScreenController } from './Vurevid2RivalryScreenController';
import { Vurevid2WalkthroughController, Vurevid2WalkthroughStep } from './Vurevid2WalkthroughController';
import { Vurevid2RaceLeaderboardController } from './vurevidLeaderboardControllers';
import type { VurevidParams } from './VurevidParams';
import { Vurevid2RaceMainScreenUiControl } from './vurevidScreenControls';
import { Vurevid2RaceTimerProvider } from './vurevidTimerProviders';
import { Vurevid2RaceTutorialPopupController } from './VurevidTutorialPopupController';
import { IVurevidWalkthroughAvailableProvider } from './VurevidWalkthroughAvailableProvider';

const { InformationClick, HowToGetClick, RewardsClick } = VurevidEventStreamActions;
/**
 * Last rank, counted from 1, for which `setRewardsState` shows the rewards container.
 */
const lowestTopRank = 3;

/** The page of a race: the team's members on one side, all teams on their way on the other. */
export class Vurevid2RaceMainScreenController extends popup({
  view: Vurevid2RaceMainScreenUiControl,
  errors: VurevidExceptionHandler,
}) {
  /**
   * The two update handlers are prototype methods, so they can be named here although the fields
   * below are not set yet. The first one is an arrow function and reads `view` only when the event
   * comes.
   */
  override readonly handle = handles(
    this,
    on(VurevidCloseFeatureOnErrorEvent, () => this.view.dismiss()),
    on(VurevidRunUpdatedEvent, this.onRunUpdatedAsync),
    on(VurevidRaceUpdatedEvent, this.onRaceUpdatedAsync, 'Could not refresh the page of the race'),
  );
  private readonly controllerFactory = inject(IControllerFactory);
  private readonly createControllerCommand = inject(ICreateControllerCommand);
  private readonly raceDataProvider = inject(VurevidRaceDataProvider);
  private readonly dataService = inject(IVurevidDataService);
  private readonly walkthroughAvailableProvider = inject(IVurevidWalkthroughAvailableProvider);
  private readonly missionStartedFlowManager = inject(IVurevidMissionStartedFlowManager);
  private readonly howToChecker = inject(VurevidHowToPopupChecker);
  private readonly businessEventStream = inject(VurevidBusinessEventStream);
  private readonly resources = this.owns(inject(IVurevidDynamicResourceProvider));
  private readonly timer = this.owns(new Vurevid2RaceTimerProvider());
  private readonly chestsLock = this.owns(new LockWithCancellation());
  /**
   * Notes the id of the active run at construction, before `onInitializeAsync` refreshes the data.
   * Run events are compared with that id to tell whether the page's run has ended.
   */
  private readonly turn = new TurnOfRuns();
  /**
   * Set by `initChildControllers`. `setRewardsState` and `onRaceUpdatedAsync` use it without a
   * check, so they must not run before that.
   */
  private leaderboard!: Vurevid2RaceLeaderboardController;
  /** The player has seen the steps of the walkthrough that lead to the chests. */
  private isShownAround = false;

  constructor(readonly parameters: VurevidParams) {
    super();
  }

  protected override async onInitializeAsync() {
    const { view, dataService, raceDataProvider, disposeToken: token } = this;
    // Comes first because the end time, the name and the badge below are read from this service.
    await dataService.refreshAsync(token);
    // Both are awaited here, as `countTo` needs the timer's control and `setRewardsState` needs
    // the leaderboard.
    await whenAll([this.initChildControllers(), this.timer.initializeTimerUiControl(view.nodes.timerHolder, token)]);
    this.timer.countTo(dataService.activeRun?.endTime);
    view.showLeaderboardScreen();
    view.showCurrentVurevidRank(raceDataProvider.rank);
    view.setVurevidName(dataService.boardInfo?.name ?? '');
    this.setRewardsState();
    await this.showBadgeAsync();
    // What `showOnPage` returns is owned by this controller, so it ends with the page.
    this.owns(dataService.showOnPage());
    // Comes last, so that no press or end of the intro is served while the page is still being
    // filled.
    this.subscribeToEvents();
  }

  protected override async onStartAsync() {
    // Not awaited, so the start of the popup does not wait for this; a failure is handled with the
    // given text.
    this.runAndForget(this.view.showMainScreen(this.stopToken), 'Could not show the page of the race');
    return await super.onStartAsync();
  }

  private async initChildControllers() {
    const { leaderBoardHolder, raceHolder } = this.view;
    // Both children share the parent and the view context, and differ only in the canvas they are
    // placed on.
    const build = (canvas: typeof raceHolder) => ({ parent: this, viewContext: this.view, canvas });
    const [leaderboard, rivalry] = await whenAll([
      this.createControllerCommand.createControllerAsync(Vurevid2RaceLeaderboardController, build(leaderBoardHolder)),
      this.createControllerCommand.createControllerAsync(Vurevid2RivalryScreenController, build(raceHolder)),
    ]);
    this.leaderboard = leaderboard;
    this.addController(leaderboard);
    this.addController(rivalry);
  }

  private async showBadgeAsync() {
    const { BADGES } = VurevidAssetsItemType;
    const { VIEW_BADGES } = VurevidAssetsItemGroup;
    const { badgeHolder } = this.view.nodes;
    const badge = this.dataService.boardInfo?.badge ?? '';
    // The guard keeps a badge that fails to load from stopping the initialization, which still has
    // to connect the buttons.
    await guardAsync(this, 'Could not show the badge of the team', () =>
      this.resources.setAssetImageItemAsync(BADGES, VIEW_BADGES, badge, badgeHolder, this.disposeToken),
    );
  }

  private subscribeToEvents() {
    const { view } = this;
    view.closeClicked.add(view.dismiss, view);
    view.myLegionClicked.add(view.showLeaderboardScreen, view);
    view.rivalryClicked.add(view.showRaceScreen, view);
    // The greeting waits for the end of the intro, so the walkthrough does not start over a moving
    // page.
    view.introAnimationHasEnded.add(this.greetAsync, this, 'An exception occurred while running Walkthrough');
    view.rewardsBtnClicked.add(this.onRewardsBtnClicked, this);
    this.servePresses(
      view.infoClicked,
      () => this.openAsync(Vurevid2RaceTutorialPopupController, InformationClick),
      'An exception occurred while trying to show the tutorial popup',
    );
    this.servePresses(
      view.howToGetClicked,
      () => this.openAsync(VurevidHowToPopupController, HowToGetClick),
      'An exception occurred while trying to show the how-to popup',
    );
  }

  /** The action is the press that has asked for the popup. */
  private async openAsync(
    type: typeof Vurevid2RaceTutorialPopupController | typeof VurevidHowToPopupController,
    action?: VurevidEventStreamActions,
  ) {
    // `checkForStartMissionFlowAsync` passes no action, as the page opens the how-to popup there
    // by itself and there is no press to report.
    if (action) this.businessEventStream.action(action);
    const where = { parent: this, viewContext: this.view };
    // The cast only narrows the union to one constructor type for the compiler; the class that was
    // passed in is the one created.
    await this.createControllerCommand.createAndAddControllerAsync(type as typeof VurevidHowToPopupController, where);
  }

  // What the page tells by itself.

  private async greetAsync() {
    // Awaited, so that the mission popups below do not open on top of the walkthrough's pages.
    await this.showWalkthroughAsync(Vurevid2WalkthroughStep.MainScreenStep);
    // The last page of the main step opens the chests itself, through `onRewardsBtnClicked`, and
    // the step is over right after. The flag is read there after the await on the popup. If the
    // player opened the chests while the pages were still going on and the flag is still false
    // then, the timer step is left out.
    this.isShownAround = true;
    await this.checkForStartMissionFlowAsync();
  }

  private async showWalkthroughAsync(step: Vurevid2WalkthroughStep) {
    // The disposal check matters since this is also called after the chests popup was awaited,
    // when the page may be gone.
    if (!this.walkthroughAvailableProvider.isWalkthroughAvailable() || this.isDisposed) return;
    const builder = this.controllerFactory.createEx(Vurevid2WalkthroughController, step).withContext(this.view);
    // The main step emits both signals, so they are connected before the run. Showing the team
    // turns the page below to the leaderboard, and the last press opens the chests.
    builder.set((walkthrough) => {
      walkthrough.onVurevidTabClicked.add(this.view.showLeaderboardScreen, this.view);
      walkthrough.onChestBtnClicked.add(this.onRewardsBtnClicked, this);
    });
    await builder.runAsync(this.stopToken);
  }

  private async checkForStartMissionFlowAsync() {
    const { activeRun } = this.dataService;
    // While the walkthrough is still available, a newcomer gets neither of the two popups below.
    if (!activeRun || this.walkthroughAvailableProvider.isWalkthroughAvailable()) return;
    // A true answer means that this popup was shown, and the how-to popup is then left for another
    // visit.
    if (await this.missionStartedFlowManager.showMissionStartedPopupInFeatureAsync(this.view)) return;
    // Asked again after the await, during which the page may have been closed.
    if (this.isDisposed || this.howToChecker.checkHowToPopupShown(activeRun.id)) return;
    // Saved before the popup opens, so an opening that fails is not tried again for this run. The
    // id is the key, so the next run has its own first time.
    this.howToChecker.saveHowToPopupShown(activeRun.id);
    await this.openAsync(VurevidHowToPopupController);
  }

  // The chests.

  private async onRewardsBtnClicked() {
    // `using` releases the lock when the method ends, also after an error. It thus covers the
    // popup and the timer step that may follow it.
    using _ = this.chestsLock.firstOnly();
    // Also reported when the walkthrough opens the chests, because its signal leads to this same
    // method.
    this.businessEventStream.action(RewardsClick);
    const where = { parent: this, viewContext: this.view, overlay: OverlaySettings.SPINNER_OVERLAY };
    await this.createControllerCommand.createAndAddControllerAsync(Vurevid2ChestsRankPopupController, where);
    // Whoever was quicker than the first steps is led here again, and only then to the last one.
    if (this.isShownAround) await this.showWalkthroughAsync(Vurevid2WalkthroughStep.TimerStep);
  }

  private setRewardsState() {
    const { rank, rewardBundleIds } = this.raceDataProvider;
    // The map's keys are texts, hence `String(rank)`. Rank 2 with a bundle shows the container and
    // the leaderboard's reward state; rank 0, a rank without an entry or one with an empty list
    // goes to the other branch.
    if (rank > 0 && rewardBundleIds.get(String(rank))?.length) {
      if (rank <= lowestTopRank) this.view.showRewardsContainer();
      this.leaderboard.showRewardState();
    } else {
      this.view.hideRewardsContainer();
      this.leaderboard.showNoRewardState();
    }
  }

  private async onRaceUpdatedAsync() {
    this.view.showCurrentVurevidRank(this.raceDataProvider.rank);
    await this.leaderboard.refreshAsync();
    // Reads the rank anew after the refresh, so a change that came in during the await is taken
    // into account.
    this.setRewardsState();
  }

  private async onRunUpdatedAsync() {
    // A second event during the wait finds the new id already stored and gets false, so the page
    // is left once. The token ends the wait if the page is closed first.
    if (await this.turn.isOverAsync(this.disposeToken)) this.turn.leave(this.view);
  }
}
