import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import { SpinResponseFeatureExtensions } from '../../net/features/SpinResponseFeatureExtensions';
import { IReelEngine } from '../../reels/engine/IReelEngine';
import { StickyWildEntityManager } from '../../reels/icons/StickyWildEntityManager';
import type { ISlotActionProvider } from '../../wins/spins/ISlotActionProvider';

/** Puts the dynamic icons of the answer on the reels, and plays their transition. */
export class DynamicIconsTransitionActionProvider implements ISlotActionProvider {
  private readonly responseProvider = inject(IResponseProvider);
  private readonly reelEngine = inject(IReelEngine);

  getAction(): AbstractAction {
    const icons = SpinResponseFeatureExtensions.getDynamicIconIndexes(this.responseProvider.current);
    return new SequenceInterval([
      new FuncIntervalAction(() => icons.forEach((icon) => StickyWildEntityManager.setIconId(this.reelEngine, icon))),
      StickyWildEntityManager.getIconsAnimation(this.reelEngine, icons, 'transition'),
    ]);
  }
}
