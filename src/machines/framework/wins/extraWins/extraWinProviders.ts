import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { ExtraWinType } from '../../core/answers/ExtraWinType';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import type { IConditionRegistrar, IConditionRegistry } from '../../core/states/ICondition';
import { ExtraWinHelper } from './ExtraWinHelper';

export interface IExtraWinProvider {
  getWinType(): ExtraWinType;
  /** Called when the win has been celebrated. */
  resetWinType(): void;
}
/** All registrations are asked, in their order. */
export const IExtraWinProvider = service<IExtraWinProvider>('IExtraWinProvider');

export class ResponseExtraWinProvider implements IExtraWinProvider {
  private readonly responseProvider = inject(IResponseProvider);

  getWinType() {
    return this.responseProvider.current.winType;
  }

  resetWinType() {
    this.responseProvider.current.winType = ExtraWinType.Normal;
  }
}

export class CompositeExtraWinProvider implements IExtraWinProvider {
  private readonly dataProviders = inject.all(IExtraWinProvider);

  getWinType() {
    const types = this.dataProviders.map((provider) => provider.getWinType());
    return types.find((type) => ExtraWinHelper.isAnyExtraWin(type)) ?? ExtraWinType.Normal;
  }

  resetWinType() {
    for (const provider of this.dataProviders) provider.resetWinType();
  }
}

export class ExtraWinConditionRegistrar implements IConditionRegistrar {
  private readonly extraWinProvider = inject(CompositeExtraWinProvider);

  registerConditions(registry: IConditionRegistry) {
    registry.registerCondition('IS_EXTRA_WIN', {
      isSatisfied: () => ExtraWinHelper.isAnyExtraWin(this.extraWinProvider.getWinType()),
    });
  }
}
