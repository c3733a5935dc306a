import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { ConditionConstants } from '../../framework/components/conditions/ConditionConstants';
import { FuncCondition, ResponseFuncCondition } from '../../framework/components/conditions/conditions';
import { IResponseProvider, IStartGameResponseProvider } from '../../framework/core/answers/IResponseProvider';
import { ISlotStateProvider } from '../../framework/core/game/SlotStateProvider';
import type { IConditionRegistrar, IConditionRegistry } from '../../framework/core/states/ICondition';
import { IGameStateMachine } from '../../framework/core/states/ResponseGameStateMachine';

export const IS_SUPER_FREE_SPINS_MODE = 'IS_SUPER_FREE_SPINS_MODE';

/** The player has left the machine in a bonus game, and no spin has followed. */
export class Slot292BonusRecoveryConditionRegistrar implements IConditionRegistrar {
  private readonly responseProvider = inject(IResponseProvider);
  private readonly startGameResponseProvider = inject(IStartGameResponseProvider);

  registerConditions(registry: IConditionRegistry) {
    const isRecovery = () => !this.responseProvider.previous && this.startGameResponseProvider.response.hasBonus;
    registry.registerCondition(ConditionConstants.IS_BONUS_RECOVERY, new FuncCondition(isRecovery));
  }
}

export class Slot292SuperFreeSpinsConditionRegistrar implements IConditionRegistrar {
  private readonly responseProvider = inject(IResponseProvider);

  registerConditions(registry: IConditionRegistry) {
    const isSuper = () => this.responseProvider.current.freeSpinModeId >= 0;
    registry.registerCondition(IS_SUPER_FREE_SPINS_MODE, new ResponseFuncCondition(isSuper));
  }
}

export interface IBookStateProvider {
  readonly isFeatureEnabled: boolean;
  readonly isBookShouldBeOpenedOnSlotIdleEntered: boolean;
}
export const IBookStateProvider = service<IBookStateProvider>('IBookStateProvider');

export class Slot292BookStateProvider implements IBookStateProvider {
  private readonly slotStateProvider = inject(ISlotStateProvider);
  private readonly stateMachine = inject(IGameStateMachine);
  private readonly responseProvider = inject(IResponseProvider);

  get isFeatureEnabled() {
    return this.stateMachine.idle.isActive && !this.slotStateProvider.isAutospins;
  }
  get isBookShouldBeOpenedOnSlotIdleEntered() {
    return this.responseProvider.current.freeSpinModeId >= 0;
  }
}
