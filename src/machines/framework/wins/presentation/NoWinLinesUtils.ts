import { ColorTools } from '#engine/graphics/math/ColorTools';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import { ColoringLine } from '../lines/ColoringLine';
import type { LineModel } from '../lines/LineModel';
import { holdsAnyIcon, iconAtPosition, winningPositions } from './winCells';

/** Serves machines that outline the winning cells in place of drawing pay lines. */
export class NoWinLinesUtils {
  static getColoringLines(
    winLines: readonly WinLine[],
    viewReels: ReelIcons,
    engine: IReelEngine,
    lineModel: LineModel,
  ): ColoringLine[] {
    return winningPositions(winLines).map((position) => {
      const { drawableIndex } = iconAtPosition(viewReels, position, engine.reelConfig.reelCount);
      const color = NoWinLinesUtils.getBoundColor(drawableIndex, lineModel);
      return new ColoringLine(color, lineModel.getSymbolBoundLine(position).line);
    });
  }

  static getBoundColor(iconId: number, lineModel: LineModel): number {
    return lineModel.getColor?.(iconId) ?? ColorTools.WHITE;
  }

  static isWildOnWinLines(winLines: readonly WinLine[], viewReels: ReelIcons, wildIcons: readonly number[]): boolean {
    return winLines.some((line) => holdsAnyIcon(line, viewReels, wildIcons));
  }
}
