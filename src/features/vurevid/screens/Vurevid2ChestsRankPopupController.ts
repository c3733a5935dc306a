/*
 * Fills a popup with the rewards of each rank and then starts it, together with a page of the
 * walkthrough if that is available. The bundle ids come from the race data, the reader turns them
 * into icons, and the view puts them on the line of their rank. An impression is reported as a
 * success or a failure, while a cancellation passes through unreported.
 */
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { isCanceled } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { showPlace } from '../../common/leaderboard/Leaderboard';
import { placeInRow } from '../../common/rewards/icons/placeInRow';
import { VurevidRaceDataProvider } from '../data/VurevidRaceDataProvider';
import { VurevidBusinessEventStream, VurevidExceptionHandler } from '../data/vurevidReporting';
import { IVurevidRewardsReader } from '../data/VurevidRewardsReader';
import { VurevidEventStreamImpressions } from '../data/vurevidTypes';
import { Vurevid2WalkthroughController, Vurevid2WalkthroughStep } from './Vurevid2WalkthroughController';
import { vurevid2ChestsRankPopup } from './VurevidScreenPopups.scene';
import { IVurevidWalkthroughAvailableProvider } from './VurevidWalkthroughAvailableProvider';

const { RewardsPopup } = VurevidEventStreamImpressions;

export class Vurevid2ChestsRankPopupUiControl extends ui(PopupV3Layout, vurevid2ChestsRankPopup, {
  closeClicked: 'closeBtn',
}) {
  /** Ranks beyond the popup's lines are left out. */
  setRewards(elements: readonly SceneUiControlBase[], rank: string) {
    // Ranks come as text and count from 1, so '3' becomes index 2. A '0' gives -1 and a text that
    // is no number gives NaN; neither finds a line, and the check below returns.
    const index = Number(rank) - 1;
    const { ranks, placeText, positionMachine, rewardHolders } = this.nodes;
    // Only `ranks` is checked, so the other node lists must be as long as this one.
    if (!ranks[index]) return;
    ranks[index].postStateMachineEvent('Show');
    // Adding 1 turns the index back into the rank, so index 2 is shown as place 3.
    showPlace({ placeText: placeText[index]!, positionMachine: positionMachine[index]! }, index + 1);
    placeInRow(rewardHolders[index]!, elements);
  }
}

/** Shows the chest of each rank that the team can reach. */
export class Vurevid2ChestsRankPopupController extends popup({
  view: Vurevid2ChestsRankPopupUiControl,
  errors: VurevidExceptionHandler,
}) {
  private readonly walkthroughAvailableProvider = inject(IVurevidWalkthroughAvailableProvider);
  private readonly controllerFactory = inject(IControllerFactory);
  private readonly raceDataProvider = inject(VurevidRaceDataProvider);
  private readonly rewardsReader = inject(IVurevidRewardsReader);
  private readonly eventStream = inject(VurevidBusinessEventStream);

  protected override async onInitializeAsync() {
    this.view.closeClicked.add(this.view.dismiss, this.view);
  }

  protected override async onStartAsync() {
    try {
      // The lines are filled before the base class starts the popup. A failure here skips both the
      // walkthrough and that start, and goes to the `catch` below.
      await this.initializeRewardsAsync();
      await whenAll([this.showWalkthroughAsync(), super.onStartAsync()]);
      this.eventStream.impressionSuccess(RewardsPopup);
    } catch (error) {
      // Must come before the failure is reported, or a popup that was closed while loading would
      // count as a failed impression.
      if (isCanceled(error)) throw error;
      this.eventStream.impressionFailed(RewardsPopup);
      const text = 'An error occurred while trying to show Vurevid2 Chests Rank Popup';
      // The error ends here, so the caller sees a normal return once the handler is done.
      await this.getExceptionHandler().handleExceptionWithErrorPopupAsync(error, text);
    }
  }

  private async initializeRewardsAsync() {
    // Only the first bundle of a rank is used, and an empty list makes the id 0.
    for (const [rank, [bundleId = 0]] of this.raceDataProvider.rewardBundleIds) {
      const { Small } = BenefitIconSize;
      // Ranks are loaded one after another, and `disposeToken` lets the loading end with the
      // popup.
      const elements = await this.rewardsReader.getBundleUiElementsAsync(bundleId, Small, this.disposeToken);
      // One rank without elements fails the whole popup, even if earlier lines are already filled.
      if (!elements) throw new Error('Rewards must not be null');
      this.view.setRewards(elements, rank);
    }
  }

  private async showWalkthroughAsync() {
    if (!this.walkthroughAvailableProvider.isWalkthroughAvailable()) return;
    this.view.footerTxt_HideTxt();
    const builder = this.controllerFactory.createEx(
      Vurevid2WalkthroughController,
      Vurevid2WalkthroughStep.ChestPopupStep,
    );
    // Has to be connected before the run below: the chest step emits `onFinishClick` after its
    // page is pressed, and this closes the popup along with it.
    builder.set((walkthrough) => walkthrough.onFinishClick.add(this.view.dismiss, this.view));
    await builder.withContext(this.view).runAsync(this.stopToken);
  }
}
