/*
 * Leads a new player through the race in four steps, each started by a different screen with its
 * own controller instance. A step is a list of pages; a page sets its texts, plays its intro and
 * waits for a press. Signals tell the screen below what to do, such as opening the chests or
 * closing itself, so it must connect them before the run. Only the timer step moves the tutorial
 * on.
 */
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { walkthrough } from '#app/ui/walkthrough/WalkthroughController';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, whenAll } from '#core/tasks/tasks';
import { IVurevidDataService } from '../data/VurevidDataService';
import { IVurevidDynamicResourceProvider } from '../data/VurevidDynamicAssets';
import { VurevidRaceDataProvider } from '../data/VurevidRaceDataProvider';
import { VurevidExceptionHandler } from '../data/vurevidReporting';
import { VurevidAssetsItemGroup, VurevidAssetsItemType } from '../data/vurevidTypes';
import { VurevidUiConverter } from '../data/VurevidUiConverter';
import { vurevid2Walkthrough } from './VurevidScreenPopups.scene';
import { raceTutorial } from './VurevidWalkthroughAvailableProvider';

/** Each step stands over the screen that starts it. */
export enum Vurevid2WalkthroughStep {
  /**
   * Has the value 0, so a step must not be tested for truthiness.
   */
  RaceStartStep,
  MainScreenStep,
  ChestPopupStep,
  TimerStep,
}
const { RaceStartStep, MainScreenStep, ChestPopupStep, TimerStep } = Vurevid2WalkthroughStep;

export class Vurevid2WalkthroughUiControl extends ui(PopupV3Layout, vurevid2Walkthrough, { nextClicked: 'nextBtn' }) {}

/** Introduces the player's first race, page by page. */
export class Vurevid2WalkthroughController extends walkthrough({
  view: Vurevid2WalkthroughUiControl,
  errors: VurevidExceptionHandler,
}) {
  readonly onChestBtnClicked = new Signal();
  readonly onVurevidTabClicked = new Signal();
  readonly onFinishClick = new Signal();
  private readonly raceDataProvider = inject(VurevidRaceDataProvider);
  private readonly dataService = inject(IVurevidDataService);
  private readonly resources = this.owns(inject(IVurevidDynamicResourceProvider));

  /**
   * Without an argument, the step is the one that invites the player to the race.
   */
  constructor(private readonly walkthroughStep = RaceStartStep) {
    super();
  }

  get stepsActions() {
    // Picks the pages of this instance's step, in the order they are shown. The methods are listed
    // unbound, so whoever runs them must call them on this controller. `finishAsync` is called
    // right here but only builds its page; nothing is shown or emitted yet.
    return {
      [RaceStartStep]: [
        this.welcomeAsync,
        this.finishAsync('Six teams race for the chests. Come and see!', 'To the race'),
      ],
      [MainScreenStep]: [this.setPage6Async, this.showTeamAsync, this.openChestsAsync],
      [ChestPopupStep]: [this.finishAsync('Each rank has its chest. The first ones are the best!', 'Got it')],
      [TimerStep]: [this.endAsync],
    }[this.walkthroughStep];
  }

  protected override async onInitializeAsync() {
    // What is pressed below would open only after the last page.
    this.highlight();
  }

  /** A page that fails does not keep the player from the race. */
  protected override async onStartAsync() {
    const text = 'Exception was thrown when running Walkthrought';
    const isFinished = await guardAsync(this, text, () => super.onStartAsync());
    // A stopped walkthrough must end as cancelled; without this line, a run that was cut short
    // could be returned as finished below.
    this.stopToken.throwIfCancellationRequested();
    // When the guard has caught an error there is no result, and the walkthrough counts as
    // finished. A false from the base class is kept.
    return isFinished ?? true;
  }

  private async pageAsync(text: string, label: string, token: CancellationToken) {
    const { view } = this;
    view.nodes.pageText.text = text;
    view.nodes.nextText.text = label;
    // The intro is already playing when the wait begins, since the argument is evaluated first;
    // the texts therefore have to be set above.
    await this.showUntilPressedAsync(view.stepsStates_PageIntro_Async(token), token);
  }

  /** A press counts from the first frame on, and only once for a page. */
  private async showUntilPressedAsync(intro: Promise<void>, token: CancellationToken) {
    const { view } = this;
    // The press on the page before has left the button disabled.
    view.nextBtn_Up();
    const pressed = this.waitForPressAsync(view.nextClicked, token).then(() => view.nextBtn_Dis());
    // A press during the intro is kept but does not cut it short: the page ends when both are
    // done.
    await whenAll([intro, pressed]);
  }

  private finishAsync(text: string, label: string) {
    return async (token: CancellationToken) => {
      // The signal follows the press, so the screen below stays until the page was read. A
      // cancelled page emits nothing.
      await this.pageAsync(text, label, token);
      this.onFinishClick.emit();
    };
  }

  private async welcomeAsync(token: CancellationToken) {
    await this.pageAsync('Ahoy! A race of teams has begun, and yours is in it.', 'Next', token);
  }

  /** Introduces the player's team with its rank. */
  async setPage6Async(token: CancellationToken) {
    const { view } = this;
    const { page6LogoBtnHolder, page6VurevidName, page6TextRankOfLegion, pageText, nextText } = view.nodes;
    const { badge = '', name = '' } = this.dataService.boardInfo ?? {};
    const { BADGES } = VurevidAssetsItemType;
    const { VIEW_BADGES } = VurevidAssetsItemGroup;
    await guardAsync(this, 'Could not show the badge of the team', () =>
      this.resources.setAssetImageItemAsync(BADGES, VIEW_BADGES, badge, page6LogoBtnHolder, token),
    );
    // An empty holder means that no badge was placed, for instance after a failed load, and the
    // default one takes its place.
    if (!page6LogoBtnHolder.children.length) view.holderBadgeStates_ShowDefault();
    // A rank of 0 is falsy, so the page then shows the ordinal of 3; a rank of 5 is shown as it
    // is.
    page6TextRankOfLegion.text = VurevidUiConverter.intToOrdinal(this.raceDataProvider.rank || 3);
    page6VurevidName.text = name;
    pageText.text = 'This is your team, and its rank in the race.';
    nextText.text = 'Next';
    // Calls this directly instead of `pageAsync`, because the page has an intro of its own.
    await this.showUntilPressedAsync(view.stepsStates_Page6Intro_Async(token), token);
  }

  private async showTeamAsync(token: CancellationToken) {
    // Sent before the page, so that the team's members are already in view when the text speaks of
    // them.
    this.onVurevidTabClicked.emit();
    await this.pageAsync('Here are your mates. The best of them win the most.', 'Next', token);
  }

  private async openChestsAsync(token: CancellationToken) {
    await this.pageAsync('And what is there to win? Open the chests!', 'Open', token);
    // Comes after the press, unlike the signal in `showTeamAsync`, as the chests are to open in
    // answer to it.
    this.onChestBtnClicked.emit();
  }

  /** From then on the walkthrough is over for good. */
  private async endAsync(token: CancellationToken) {
    await this.pageAsync('The race ends when the clock above stands at zero. Spin, and sail faster!', 'OK', token);
    // Reached only after the press, so a player who leaves earlier does not have the tutorial
    // moved on. Both calls are awaited in this order before the finish is announced.
    await this.tutorialController.proceedTutorialStepAsync(raceTutorial);
    await this.tutorialController.nextTutorialStepAsync(raceTutorial);
    this.onFinishClick.emit();
  }
}
