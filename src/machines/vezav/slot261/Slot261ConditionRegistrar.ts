import { inject } from '#core/di/inject';
import * as kit from '../../kit';

export const IS_SPIN_PROGRESS_ACTIVE = 'IS_SPIN_PROGRESS_ACTIVE';

export class Slot261ConditionRegistrar implements kit.IConditionRegistrar {
  private readonly responseProvider = inject(kit.IResponseProvider);

  registerConditions(registry: kit.IConditionRegistry) {
    const isScatter = new kit.FuncCondition(() => this.responseProvider.current.isScatter);
    // The last free spin still has its icons.
    const isSticking = new kit.FuncCondition(() => {
      const { freeSpins, currentFreeSpins } = this.responseProvider.current;
      return freeSpins.count > 0 || currentFreeSpins > 0;
    });
    registry.registerCondition(kit.ConditionConstants.IS_SCATTER, isScatter);
    registry.registerCondition(kit.ConditionConstants.IS_WALKING_ICONS, new kit.IsFreeSpins());
    registry.registerCondition(kit.ConditionConstants.IS_WALKING_ICONS_STICK, isSticking);
    registry.registerCondition(IS_SPIN_PROGRESS_ACTIVE, kit.ConditionExtensions.getInverted(isSticking));
  }
}
