import { AllLinesBlinkAction, LinesBlinkWinAction } from '../../../framework/wins/presentation/blinkActions';

/** All lines blink, while the icons rest. */
export class Slot137AllLinesBlinkAction extends AllLinesBlinkAction {}

/** Shows the win of a free spin by its lines alone. */
export class Slot137FreeSpinLineAction extends LinesBlinkWinAction {
  protected override allLineBlinkAction(isGeneralBlink?: boolean) {
    const { engine, lineRenderer, config } = this;
    return new Slot137AllLinesBlinkAction(engine, this.getColoringLines(), lineRenderer, config, isGeneralBlink);
  }
}
