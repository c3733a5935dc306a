import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { formatComposite } from '#engine/text/numericPattern';
import { ArcadeBottomPanelControllerBase } from '../ArcadeBottomPanelControllerBase';
import { ArcadeGameIds } from '../arcadeServices';
import { goldenGatesPanel } from './GoldenGates.scene';
import { GoldenGatesExceptionHandler } from './GoldenGatesArcadeGame';

export class GoldenGatesBottomPanelUiControl extends ui(SceneUiControlBase, goldenGatesPanel) {}

export enum GoldenGatesButtonText {
  Roll,
  Golden,
}

export class GoldenGatesBottomPanelController extends ArcadeBottomPanelControllerBase<GoldenGatesBottomPanelUiControl> {
  private rollPattern = '';

  constructor(betValues: readonly number[]) {
    super(
      { view: GoldenGatesBottomPanelUiControl, errors: GoldenGatesExceptionHandler },
      ArcadeGameIds.GOLDEN_GATES,
      betValues,
    );
  }

  /** Names the roll that the next press plays. */
  updateRollCounter(roll: number) {
    const { rollText } = this.view.nodes;
    this.rollPattern ||= rollText.text;
    rollText.text = roll > 3 ? 'One more!' : formatComposite(this.rollPattern, roll);
  }

  async changeButtonTextStateAsync(state: GoldenGatesButtonText, token: CancellationToken) {
    if (state === GoldenGatesButtonText.Golden) await this.view.buttonText_Golden_Async(token);
    else await this.view.buttonText_Roll_Async(token);
  }
}
