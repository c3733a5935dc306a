import { inject } from '#core/di/inject';
import { ConditionConstants } from '../../framework/components/conditions/ConditionConstants';
import { ConditionExtensions, FuncCondition, IsFreeSpins } from '../../framework/components/conditions/conditions';
import { IResponseProvider } from '../../framework/core/answers/IResponseProvider';
import type { IConditionRegistrar, IConditionRegistry } from '../../framework/core/states/ICondition';

export const IS_SPIN_PROGRESS_ACTIVE = 'IS_SPIN_PROGRESS_ACTIVE';

export class Slot261ConditionRegistrar implements IConditionRegistrar {
  private readonly responseProvider = inject(IResponseProvider);

  registerConditions(registry: IConditionRegistry) {
    const isScatter = new FuncCondition(() => this.responseProvider.current.isScatter);
    // The last free spin still has its icons.
    const isSticking = new FuncCondition(() => {
      const { freeSpins, currentFreeSpins } = this.responseProvider.current;
      return freeSpins.count > 0 || currentFreeSpins > 0;
    });
    registry.registerCondition(ConditionConstants.IS_SCATTER, isScatter);
    registry.registerCondition(ConditionConstants.IS_WALKING_ICONS, new IsFreeSpins());
    registry.registerCondition(ConditionConstants.IS_WALKING_ICONS_STICK, isSticking);
    registry.registerCondition(IS_SPIN_PROGRESS_ACTIVE, ConditionExtensions.getInverted(isSticking));
  }
}
