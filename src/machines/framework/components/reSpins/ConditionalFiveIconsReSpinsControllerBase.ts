import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IConditionProvider } from '../conditions/ConditionProvider';
import type { IReSpinsController } from './IReSpinsController';

/** Hands each step to the controller of the re-spins that run. */
export class ConditionalFiveIconsReSpinsControllerBase implements IReSpinsController {
  private readonly isFiveIcons;

  constructor(
    private readonly reSpinsController: IReSpinsController,
    private readonly fiveIconsReSpinsController: IReSpinsController,
    conditionKey: string,
  ) {
    this.isFiveIcons = inject(IConditionProvider).getCondition(conditionKey);
  }

  preProcessAsync(token: CancellationToken) {
    return this.chosen.preProcessAsync(token);
  }

  beginAsync(token: CancellationToken) {
    return this.chosen.beginAsync(token);
  }

  processAsync(token: CancellationToken) {
    return this.chosen.processAsync(token);
  }

  retriggerAsync(token: CancellationToken) {
    return this.chosen.retriggerAsync(token);
  }

  endAsync(token: CancellationToken) {
    return this.chosen.endAsync(token);
  }

  recoveryAsync(token: CancellationToken) {
    return this.chosen.recoveryAsync(token);
  }

  private get chosen() {
    return this.isFiveIcons.isSatisfied() ? this.fiveIconsReSpinsController : this.reSpinsController;
  }
}
