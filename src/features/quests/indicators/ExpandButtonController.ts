import { ViewController } from '#app/ui/controllers/ViewController';
import { SECOND } from '#core/dates';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { QuestIndicatorExceptionHandler } from '../questErrors';
import { ExpandButtonUiControl } from './indicatorControls';
import type { IQuestSidePanel } from './questIndicatorRecords';

const swipeTooltipTime = 5 * SECOND;

export class ExpandButtonControllerParams {
  constructor(readonly sidePanel: IQuestSidePanel) {}
}

/** Brings back a panel that was swiped away, and at first hints at the swipe. */
export class ExpandButtonController extends ViewController<ExpandButtonUiControl> {
  private readonly tooltipTimer = this.owns(new CountdownWrapper());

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
    this.tooltipTimer.dispose();
    this.view.swipeTooltip_Hide();
  }

  protected override async onInitializeAsync() {
    const { view, params } = this;
    view.clicked.add(
      params.sidePanel.expandPanelAsync,
      params.sidePanel,
      'An error occurred while showing the indicators.',
    );
    view.swipeTooltip_Show();
    this.tooltipTimer.initialize(undefined, swipeTooltipTime, () => this.hideSwipeTooltip());
  }
}
