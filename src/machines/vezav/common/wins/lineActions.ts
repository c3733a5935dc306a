import {
  AllLinesBlinkAction,
  LinesBlinkWinAction,
  type LinesWin,
} from '../../../framework/wins/presentation/blinkActions';

/** All lines blink, while the icons rest. */
export class Slot137AllLinesBlinkAction extends AllLinesBlinkAction {}

/** Shows the win of a free spin by its lines alone. */
export class Slot137FreeSpinLineAction extends LinesBlinkWinAction<LinesWin> {
  protected override allLineBlinkAction(isGeneralBlink?: boolean) {
    return new Slot137AllLinesBlinkAction(this.win, this.getColoringLines(), isGeneralBlink);
  }
}
