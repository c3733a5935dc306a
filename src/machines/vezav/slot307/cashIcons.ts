import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { IS_SUPER_FREE_SPINS_MODE } from './conditions';
import { boilerMode, cashFactors } from './Slot307Config';

/** In free spins it shows what it pays there. */
export class Slot307CashIconItem extends kit.CashIconItem {
  constructor(
    private readonly responseProvider: kit.IResponseProvider,
    private readonly isSuperFreeSpins: kit.ICondition,
    ...values: kit.CashIconValues
  ) {
    super(...values);
  }

  override getTotalPrice(value: number) {
    if (!this.isSuperFreeSpins.isSatisfied()) return super.getTotalPrice(value);
    const { current } = this.responseProvider;
    const averageBet =
      current.freeSpinModeId === boilerMode && kit.SpinResponseFeatureExtensions.getAverageBet(current);
    return super.getTotalPrice(averageBet || value) * (cashFactors[current.freeSpinModeId] ?? 1);
  }
}

export class Slot307CashIconsController extends kit.CashIconsController<Slot307CashIconItem> {
  private readonly responseProvider = inject(kit.IResponseProvider);
  private readonly isSuperFreeSpins = inject(kit.IConditionProvider).getCondition(IS_SUPER_FREE_SPINS_MODE);

  protected createItem(_iconModel: kit.IIconModel, ...values: kit.CashIconValues) {
    return new Slot307CashIconItem(this.responseProvider, this.isSuperFreeSpins, ...values);
  }
}
