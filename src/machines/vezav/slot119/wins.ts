import * as kit from '../../kit';

/** Frames each winning icon in the colour of its line, which does not run through the frames. */
export class Slot119WinLinesAnimationBuilder extends kit.WinLinesAnimationBuilder {
  private readonly lineExcluder = new kit.LineExcluder();

  protected override createAnimationItem(winLine: kit.WinLine) {
    const item = new kit.AnimationLinesDataItem();
    if (winLine.lineIndex === 0) return item;
    const { color, line } = this.win.lineModel.getLine(winLine.lineIndex - 1);
    let pieces = [line.data];
    for (const position of winLine.iconsIndexes) {
      const bound = this.win.lineModel.getSymbolBoundLine(position);
      bound.color = color;
      pieces = this.lineExcluder.exclude(pieces, bound.line.data);
      item.iconsBatch.push(this.getIconInfo(position));
      item.linesBatch.push(new kit.ColoringLine(color, bound.line));
    }
    item.linesBatch.push(...pieces.map((piece) => new kit.ColoringLine(color, new kit.Polyline(piece, line.width))));
    return item;
  }
}

export class Slot119RegularSpinComponent extends kit.RegularSpinComponent {
  protected override readonly linesAnimationType = Slot119WinLinesAnimationBuilder;
}

/** Cheers a win above three total bets, outside of free spins. */
export class Slot119RandomWinSoundComponent extends kit.RandomWinSoundComponent {
  override canRun(response: kit.SpinResponse, previous?: kit.SpinResponse) {
    return !!previous && !response.freeSpins.count && !previous.freeSpins.count && super.canRun(response, previous);
  }

  protected override thresholdOf({ linesCount, bet }: kit.SpinResponse) {
    return linesCount * bet.value * 3;
  }
}
