import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import * as kit from '../../kit';

export const IS_SUPER_FREE_SPINS_MODE = 'IS_SUPER_FREE_SPINS_MODE';

/** The player has left the machine in a bonus game, and no spin has followed. */
export class Slot292BonusRecoveryConditionRegistrar implements kit.IConditionRegistrar {
  private readonly responseProvider = inject(kit.IResponseProvider);
  private readonly startGameResponseProvider = inject(kit.IStartGameResponseProvider);

  registerConditions(registry: kit.IConditionRegistry) {
    const isRecovery = () => !this.responseProvider.previous && this.startGameResponseProvider.response.hasBonus;
    registry.registerCondition(kit.ConditionConstants.IS_BONUS_RECOVERY, new kit.FuncCondition(isRecovery));
  }
}

export class Slot292SuperFreeSpinsConditionRegistrar implements kit.IConditionRegistrar {
  private readonly responseProvider = inject(kit.IResponseProvider);

  registerConditions(registry: kit.IConditionRegistry) {
    const isSuper = () => this.responseProvider.current.freeSpinModeId >= 0;
    registry.registerCondition(IS_SUPER_FREE_SPINS_MODE, new kit.ResponseFuncCondition(isSuper));
  }
}

export interface IBookStateProvider {
  readonly isFeatureEnabled: boolean;
  readonly isBookShouldBeOpenedOnSlotIdleEntered: boolean;
}
export const IBookStateProvider = service<IBookStateProvider>('IBookStateProvider');

export class Slot292BookStateProvider implements IBookStateProvider {
  private readonly slotStateProvider = inject(kit.ISlotStateProvider);
  private readonly stateMachine = inject(kit.IGameStateMachine);
  private readonly responseProvider = inject(kit.IResponseProvider);

  get isFeatureEnabled() {
    return this.stateMachine.idle.isActive && !this.slotStateProvider.isAutospins;
  }

  get isBookShouldBeOpenedOnSlotIdleEntered() {
    return this.responseProvider.current.freeSpinModeId >= 0;
  }
}
