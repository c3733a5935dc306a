import { Signal } from '#core/signals/Signal';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ParamEvent } from '#engine/nodes/events';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';
import type { Game } from '#engine/scene/Game';
import type { BaseState } from '#engine/scene/states/BaseState';
import { ValueTypeConverter } from './valueTools';

/** One step of a round's state. A group of steps is over when its initial ones are done. */
export abstract class BaseOnceExecute {
  readonly done = new Signal<[sender: BaseOnceExecute]>();
  sharedArea: object | undefined;
  isDisposed = false;

  constructor(readonly isInitial: boolean) {}

  start() {
    if (!this.isDisposed) this.internalStart();
  }

  dispose() {
    this.isDisposed = true;
  }

  protected abstract internalStart(): void;

  protected raiseDoneEvent() {
    this.done.emit(this);
  }
}

export class FunctionExecute extends BaseOnceExecute {
  constructor(
    private readonly work: () => void,
    isInitial: boolean,
  ) {
    super(isInitial);
  }

  protected internalStart() {
    this.work();
    if (this.isInitial) this.raiseDoneEvent();
  }
}

export class PropertyExecute extends BaseOnceExecute {
  constructor(
    private holders: readonly AbstractNode[],
    private readonly value: unknown,
    private readonly propertyName: string,
    isInitial: boolean,
  ) {
    super(isInitial);
  }

  override dispose() {
    super.dispose();
    this.holders = [];
  }

  protected internalStart() {
    for (const holder of this.holders) {
      const property = holder.getPropertyMap().getPropertyHolder(this.propertyName);
      property?.setObject(holder, ValueTypeConverter.changeType(this.value, property));
    }
    if (this.isInitial) this.raiseDoneEvent();
  }
}

export class StateTransitionExecute extends BaseOnceExecute {
  constructor(
    private readonly stateMachine: BaseState,
    private readonly transitionName: string,
    isInitial: boolean,
  ) {
    super(isInitial);
  }

  override dispose() {
    super.dispose();
    this.stateMachine.eventPosted.remove(this.onPosted, this);
  }

  protected internalStart() {
    this.stateMachine.eventPosted.add(this.onPosted, this);
    this.stateMachine.sendEvent(new ParamEvent(this.transitionName));
  }

  private onPosted(event: object) {
    if (!(event instanceof ParamEvent) || event.param !== this.transitionName) return;
    this.stateMachine.eventPosted.remove(this.onPosted, this);
    this.raiseDoneEvent();
  }
}

export class ActionExecute extends BaseOnceExecute {
  private readonly activator: ActionActivator;

  constructor(game: Game, action: AbstractAction, isInitial: boolean) {
    super(isInitial);
    this.activator = new ActionActivator(game.framePulse, action);
  }

  /** Brings the action to its end. */
  override dispose() {
    super.dispose();
    this.activator.ended.clear();
    this.activator.end();
  }

  protected internalStart() {
    if (this.isInitial) this.activator.ended.add(this.onEnded, this);
    this.activator.start();
  }

  private onEnded() {
    this.dispose();
    this.raiseDoneEvent();
  }
}
