import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import type { PricedIconItem } from './bonusRecords';

/** The re-trigger begins together with the disappearance, not after it. */
export class DisappearingPigAnimationBuilder {
  constructor(private readonly onRespinRetrigger: () => unknown) {}

  getPigAnimation(items: readonly PricedIconItem[]): AbstractAction {
    if (!items.length) return new EmptyIntervalAction();
    return new ParallelInterval([
      ...items.map(({ iconScene }) => iconScene.getAnimation('disappear')),
      new FuncIntervalAction(this.onRespinRetrigger),
    ]);
  }
}
