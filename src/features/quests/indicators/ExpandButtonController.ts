import { HintTurns } from '#app/stages/slot/HintTurns';
import { ViewController } from '#app/ui/controllers/ViewController';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { delay } from '#core/tasks/tasks';
import { SessionActionsManager } from '../../common/tutorials/hints';
import { QuestIndicatorExceptionHandler } from '../questErrors';
import { ExpandButtonUiControl } from './indicatorControls';
import type { IQuestSidePanel } from './questIndicatorRecords';

const swipeTooltipTime = 5 * SECOND;

export class ExpandButtonControllerParams {
  constructor(readonly sidePanel: IQuestSidePanel) {}
}

/** Brings back a panel that was swiped away, and hints at the swipe once in a session, in its second machine. */
export class ExpandButtonController extends ViewController<ExpandButtonUiControl> {
  private readonly hints = inject(HintTurns);
  private readonly session = inject(SessionActionsManager);
  private readonly hiding = new TaskCompletionSource();

  constructor(private readonly params: ExpandButtonControllerParams) {
    super({ view: ExpandButtonUiControl, errors: QuestIndicatorExceptionHandler });
  }

  async showAsync() {
    this.view.expandStates_Show();
  }

  async hideAsync() {
    this.view.expandStates_Hide();
  }

  hideSwipeTooltip() {
    this.hiding.trySetResult();
    this.view.swipeTooltip_Hide();
  }

  protected override async onInitializeAsync() {
    const { view, params } = this;
    view.clicked.add(
      params.sidePanel.expandPanelAsync,
      params.sidePanel,
      'An error occurred while showing the indicators.',
    );
    this.runAndForget(this.hintAtSwipeAsync(), 'Could not hint at the swipe');
  }

  private async hintAtSwipeAsync() {
    if (this.session.seeIndicators().isFirstTime) return;
    using _turn = await this.hints.lockAsync(this.disposeToken);
    if (this.hiding.isCompleted || this.session.isIndicatorSwipeTooltipShown) return;
    this.session.isIndicatorSwipeTooltipShown = true;
    this.view.swipeTooltip_Show();
    await Promise.race([delay(swipeTooltipTime, this.disposeToken), this.hiding.task]);
    this.hideSwipeTooltip();
  }
}
