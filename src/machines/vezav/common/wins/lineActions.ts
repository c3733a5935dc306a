import { type ColoringLine, LitCell } from '../../../framework/wins/lines/ColoringLine';
import {
  AllLinesBlinkAction,
  LinesBlinkWinAction,
  type LinesWin,
  withPlayingIcons,
} from '../../../framework/wins/presentation/blinkActions';
import { winningPositions } from '../../../framework/wins/presentation/winCells';

const litCells = ({ winLines, lineModel }: LinesWin) =>
  winningPositions(winLines).map((position) => new LitCell(lineModel.getSymbolBoundLine(position)));

/** All lines blink at once, while their cells are lit and the icons in these play. */
export class Slot137AllLinesBlinkAction extends AllLinesBlinkAction {
  constructor(win: LinesWin, lines: readonly ColoringLine[], isGeneralBlink?: boolean) {
    super(win, [...litCells(win), ...lines], isGeneralBlink);
  }

  protected override build() {
    return withPlayingIcons(this.win, super.build());
  }
}

/** Shows the win of a free spin by one blink of all its lines. */
export class Slot137FreeSpinLineAction extends LinesBlinkWinAction<LinesWin> {
  protected override allLineBlinkAction(isGeneralBlink?: boolean) {
    return new Slot137AllLinesBlinkAction(this.win, this.getColoringLines(), isGeneralBlink);
  }
}
