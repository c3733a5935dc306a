import type { ViewSettings } from '#app/ui/controllers/ViewController';
import { popup } from '#app/ui/popups/Popup';
import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { IVurevidDataService } from '../data/VurevidDataService';
import { VurevidExceptionHandler } from '../data/vurevidReporting';
import { VurevidScorePopupUiControl } from '../popups/vurevidPopupControls';
import { vurevidWidgetSize } from './VurevidWidget.scene';
import { Vurevid2WidgetContentUiControl, VurevidWidgetContentUiControl } from './vurevidWidgetControls';

/** Shows in the lobby, by itself and for a moment, what the player has scored beside the reels. */
abstract class VurevidWidgetContentController extends popup({
  view: VurevidScorePopupUiControl,
  errors: VurevidExceptionHandler,
}) {
  protected abstract readonly content: ViewSettings<VurevidWidgetContentUiControl>['view'];
  private readonly dataService = inject(IVurevidDataService);
  private widget!: VurevidWidgetContentUiControl;

  protected override async onInitializeAsync() {
    const where = { parent: this.view.nodes.contentHolder, token: this.disposeToken };
    this.widget = await this.controls.createAndInitializeAsync(this.content, where);
    const { animSKU, panelStates } = this.widget.nodes;
    animSKU.transformModel.x += vurevidWidgetSize[0];
    const { progress, target } = this.dataService.getCurrentMilestoneProgress() ?? {};
    if (progress !== undefined && target) this.widget.updateProgressBar(progress, target);
    else panelStates.hidden = true;
  }

  protected override async onStartAsync() {
    await whenAll([this.screen.showPopupV3Async(this.view, this.stopToken), this.playGainAsync()]);
  }

  private async playGainAsync() {
    const amount = this.dataService.scoreUpdateInfo?.winAmount ?? 0;
    this.dataService.clearAccumulatedScore();
    try {
      await this.widget.showScoreupdateAnimationAsync(amount, this.stopToken);
    } finally {
      this.view.dismiss();
    }
  }
}
export class VurevidScoreUpdateController extends VurevidWidgetContentController {
  protected readonly content = VurevidWidgetContentUiControl;
}
export class Vurevid2ScoreUpdateController extends VurevidWidgetContentController {
  protected readonly content = Vurevid2WidgetContentUiControl;
}
