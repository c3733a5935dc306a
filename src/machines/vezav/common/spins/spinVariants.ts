import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { ClearLinesAction } from '../../../framework/wins/lines/lineActions';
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
