import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { ArgumentException } from '#core/errors';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import { type ICondition, IConditionRegistrar, type IConditionRegistry } from '../../core/states/ICondition';
import { ConditionExtensions } from './conditions';

/** Holds the conditions of all registrars. Of two with one key, the later one counts. */
export class ConditionProvider implements IConditionRegistry {
  private readonly scope = inject(ILifetimeScope);
  private readonly responseProvider = inject(IResponseProvider);
  private readonly conditions = new Map<string, ICondition>();
  private isFilled = false;

  registerCondition(key: string, condition: ICondition) {
    this.conditions.set(key, ConditionExtensions.wrapWithProvider(condition, this.responseProvider));
  }

  /** Throws for a key that nobody has registered. */
  getCondition(key: string): ICondition {
    this.fill();
    const condition = this.conditions.get(key);
    if (!condition) throw new ArgumentException(`no condition is called "${key}"`);
    return condition;
  }

  getGenericCondition(key: string) {
    return this.getCondition(key);
  }

  /** The registrars are built only now, since they may depend on services that hold this provider. */
  private fill() {
    if (this.isFilled) return;
    this.isFilled = true;
    for (const registrar of this.scope.resolveOptionalServiceCollection(IConditionRegistrar)) {
      registrar.registerConditions(this);
    }
  }
}
export { ConditionProvider as IConditionProvider };
