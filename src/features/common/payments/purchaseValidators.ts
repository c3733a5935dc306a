import { inject } from '#core/di/inject';
import { service } from '#core/di/service';

export interface IPurchaseValidator<Purchase = unknown> {
  validateAsync(purchase: Purchase): Promise<boolean>;
}
// Unprovided: every purchase passes until a feature has a rule against some.
export const IPurchaseValidator = service<IPurchaseValidator>('IPurchaseValidator');

export type IPurchaseFlowValidator<Purchase = unknown> = IPurchaseValidator<Purchase>;
// Unprovided: every flow may start until a feature has a rule against some.
export const IPurchaseFlowValidator = service<IPurchaseFlowValidator>('IPurchaseFlowValidator');

/** A flow injects the composite by its class, so that it is never among its own validators. */
abstract class CompositeValidator implements IPurchaseValidator {
  protected abstract readonly validators: readonly IPurchaseValidator[];

  /** Asks every validator in turn, also after one has refused. */
  async validateAsync(purchase: unknown): Promise<boolean> {
    const answers: boolean[] = [];
    for (const validator of this.validators) answers.push(await validator.validateAsync(purchase));
    return answers.every(Boolean);
  }
}

export class CompositePurchaseValidator extends CompositeValidator {
  protected readonly validators = inject.all(IPurchaseValidator);
}
export class CompositePurchaseFlowValidator extends CompositeValidator {
  protected readonly validators = inject.all(IPurchaseFlowValidator);
}
