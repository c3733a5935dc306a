import { service } from '#core/di/service';
import type { SpinResponse } from '../answers/SpinResponse';

/** A test on the machine's answers. Those that are left out are the current ones. */
export interface ICondition {
  isSatisfied(response?: SpinResponse, previous?: SpinResponse): boolean;
}
export const ICondition = service<ICondition>('ICondition');

export interface IConditionRegistry {
  registerCondition(key: string, condition: ICondition): void;
}

/** Gives conditions the keys by which workers ask for them. */
export interface IConditionRegistrar {
  registerConditions(registry: IConditionRegistry): void;
}
export const IConditionRegistrar = service<IConditionRegistrar>('IConditionRegistrar');
