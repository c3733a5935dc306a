import type { CancellationToken } from '#core/tasks/CancellationToken';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import {
  ExplodeAnimationDetector,
  ViewReelsIconsFinder,
  WinningSpinIconsFinder,
} from '../../framework/components/substitutes/iconsFinders';
import type { IRunnableSlotComponent } from '../../framework/core/components/ISlotComponent';
import { SlotComponentBase } from '../../framework/core/components/SlotComponentBase';
import { IconIndex } from '../../framework/reels/data/cells';
import { StickyWildEntityManager } from '../../framework/reels/icons/StickyWildEntityManager';
import { OrderedIconPosition } from './OrderedIconPosition';
import { Slot138SubstituteProgressIconsHolder, Slot138SubstituteWildIconsHolder } from './substituteIconsHolders';

/** In milliseconds, from one icon to the next. */
const pause = 150;

/** Turns the progress icons, which the meter has counted by now, into the icon as which they pay, and opens the wilds of a win. */
export class Slot138SubstituteIconsComponent extends SlotComponentBase implements IRunnableSlotComponent {
  private readonly changes = [
    { finder: new ViewReelsIconsFinder(), holder: new Slot138SubstituteProgressIconsHolder() },
    { finder: new WinningSpinIconsFinder(), holder: new Slot138SubstituteWildIconsHolder() },
  ];

  override initialize() {
    for (const { finder } of this.changes) finder.initialize(this.machineEnvironment);
  }

  async run(token: CancellationToken) {
    const steps = this.changes.flatMap(({ finder, holder }) =>
      new ExplodeAnimationDetector(finder, holder).getIcons().map(({ reel, line, drawableIndex }, ordinalNumber) =>
        this.change(
          Object.assign(new OrderedIconPosition(), {
            iconId: drawableIndex,
            reelId: reel,
            rowId: line,
            ordinalNumber,
          }),
          holder.getSubstituteIconId(drawableIndex),
        ),
      ),
    );
    if (steps.length) await this.runActionAsync(new ParallelInterval(steps), token);
  }

  private change({ reelId, rowId, ordinalNumber }: OrderedIconPosition, icon: number) {
    const { reelEngine } = this.machineEnvironment;
    return new SequenceInterval([
      new DelayAction(pause * ordinalNumber),
      StickyWildEntityManager.getIconAnimation(reelEngine, reelId, rowId, 'transition'),
      new FuncIntervalAction(() => {
        StickyWildEntityManager.setIconId(reelEngine, new IconIndex(reelId, rowId, icon));
        this.currentResponse.viewReels[reelId]![rowId] = icon;
      }),
    ]);
  }
}
