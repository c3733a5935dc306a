import { ColorTools } from '#engine/graphics/math/ColorTools';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { ColoringLine } from '../../../framework/wins/lines/ColoringLine';
import { ClearLinesAction } from '../../../framework/wins/lines/lineActions';
import { AnimationLinesDataItem } from '../../../framework/wins/presentation/animationData';
import { ScatterLinesAnimation } from '../../../framework/wins/presentation/featureLineAnimations';
import { holdsAnyIcon } from '../../../framework/wins/presentation/winCells';
import { BonusComponent } from '../../../framework/wins/spins/BonusComponent';
import { FreeSpinsComponent } from '../../../framework/wins/spins/FreeSpinsComponent';
import type { ISlotActionProvider } from '../../../framework/wins/spins/ISlotActionProvider';

export class NoBonusAnimationComponent extends BonusComponent {
  protected override createBonusAnimation() {
    return new EmptyIntervalAction();
  }
}

/** Gives a worker the win of a free spin, after which no line stays. */
export class FreeSpinLineActionProvider extends FreeSpinsComponent implements ISlotActionProvider {
  getAction() {
    const clear = new ClearLinesAction(this.machineEnvironment.lineRenderObject);
    return new SequenceInterval([this.createFreeSpinAnimation(this.currentResponse), clear]);
  }
}

const framedIcon = 2;
const yellow = ColorTools.fromRgb(0xffff00, 255);

/** Frames all cells of the lines that a wild has helped to win. */
export class YellowFrameScatterLinesAnimation extends ScatterLinesAnimation {
  protected override createAnimationItem() {
    const { winLines, viewReels, lineModel } = this.win;
    const lines = winLines.filter((line) => holdsAnyIcon(line, viewReels, [framedIcon]));
    const positions = lines.flatMap(({ iconsIndexes }) => iconsIndexes);
    return new AnimationLinesDataItem(
      positions.map((position) => new ColoringLine(yellow, lineModel.getSymbolBoundLine(position).line)),
      positions.map((position) => this.getIconInfo(position)),
    );
  }
}
