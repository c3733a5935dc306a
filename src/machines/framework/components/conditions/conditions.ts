import type { IResponseProvider } from '../../core/answers/IResponseProvider';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import type { ICondition } from '../../core/states/ICondition';

export type ResponseTest = (response: SpinResponse, previous: SpinResponse | undefined) => boolean;

export class FuncCondition implements ICondition {
  constructor(readonly isSatisfied: () => boolean) {}
}

export class ValueCondition2 extends FuncCondition {
  constructor(value: boolean) {
    super(() => value);
  }
}

/** A test on an answer and the one before it. The condition provider fills in the answers that a caller leaves out. */
export class ResponseFuncCondition implements ICondition {
  constructor(private readonly test: ResponseTest) {}

  isSatisfied(response?: SpinResponse, previous?: SpinResponse) {
    return !!response && this.test(response, previous);
  }
}

export class ConditionExtensions {
  /** Returns a condition that takes the provider's answers when it is asked without any. */
  static wrapWithProvider(condition: ICondition, provider: IResponseProvider): ICondition {
    return {
      isSatisfied: (response, previous) =>
        response
          ? condition.isSatisfied(response, previous ?? (response === provider.current ? provider.previous : undefined))
          : condition.isSatisfied(provider.current, provider.previous),
    };
  }

  static getInverted(condition: ICondition): ICondition {
    return { isSatisfied: (response, previous) => !condition.isSatisfied(response, previous) };
  }
}

/** `export class IsSuperMode extends responseCondition(({ freeSpinModeId }) => freeSpinModeId === 1) {}` */
export const responseCondition = (test: ResponseTest) =>
  class extends ResponseFuncCondition {
    constructor() {
      super(test);
    }
  };

export class IsScatter extends responseCondition(({ isScatter }) => isScatter) {}
export class IsFreeSpins extends responseCondition(({ freeSpins }) => freeSpins.count > 0) {}
export class IsFreeSpinsEnd extends responseCondition(
  ({ isBonus, isScatter, freeSpins }, previous) =>
    !isBonus && !isScatter && !freeSpins.count && !!previous?.freeSpins.count,
) {}
export class IsReSpins extends responseCondition(({ reSpinCount }) => reSpinCount > 0) {}
export class IsReSpinsEnd extends responseCondition(
  ({ reSpinCount }, previous) => !reSpinCount && !!previous?.reSpinCount,
) {}
export class IsRegularSpins extends responseCondition(
  ({ freeSpins, reSpinCount }) => !freeSpins.count && !reSpinCount,
) {}
