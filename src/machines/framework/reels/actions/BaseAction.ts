import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { AbstractIntervalAction, durationOf } from '#engine/scene/actions/AbstractIntervalAction';
import { MultipleFactoredLazyAction } from '#engine/scene/actions/MultipleFactoredLazyAction';

/**
 * The base of the machines' actions. Its work is one inner action, which `build` makes at the first begin, when all
 * fields of a subclass are there. Beginning it again replays that action.
 */
export abstract class BaseAction extends AbstractIntervalAction {
  private innerAction: AbstractAction | undefined;

  override getInnerActions() {
    return this.innerAction ? [this.innerAction] : [];
  }

  override begin() {
    this.innerAction ??= this.build();
    super.begin();
    this.innerAction.begin();
    this.durationInMilliseconds = durationOf(this.innerAction);
  }

  protected abstract build(): AbstractAction;

  protected override update(dt: number) {
    return this.innerAction?.step(dt) ?? true;
  }

  protected override onEnd() {
    this.innerAction?.end();
  }
}

/** Builds its action at the first begin. */
export class LazyIntervalAction extends BaseAction {
  constructor(private readonly factory: () => AbstractAction) {
    super();
  }

  protected build() {
    return this.factory();
  }
}

/** Builds its action anew at every begin. */
export class RebuildingIntervalAction extends MultipleFactoredLazyAction {}
