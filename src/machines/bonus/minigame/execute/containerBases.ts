import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { RepeatAction } from '#engine/scene/actions/repeatActions';
import type { IResourceManager } from '../engine/IResourceManager';
import type { RoundMessage } from '../engine/messages';
import { ExecuteContext } from './ExecuteContext';
import { ActionExecute, type BaseOnceExecute, FunctionExecute } from './executors';
import { AttributeHelper } from './valueTools';

export enum ExecuteContainerType {
  STATE,
  DYNAMIC_ACTION,
  EMPTY_ACTION,
  SOUND,
  COMPONENT_ACTION,
  ADD_COMPONENT_ACTION,
  REMOVE_COMPONENT_ACTION,
  INCREMENT_ACTION,
  COUNTER_ACTION,
  MOVE_ELEMENT_ACTION,
  ROTATE_ELEMENT_ACTION,
  COMPONENT_TRANSITION,
}

export type Attributes = Map<string, string>;

/** One "data" element of a round's file. It is read once, and makes fresh executors for each message. */
export abstract class BaseExecuteContainer {
  isInitial = false;
  /** Its actions repeat until the round ends, and no group waits for them. */
  loop = false;
  protected resourceManager!: IResourceManager;

  constructor(readonly type: ExecuteContainerType) {}

  load(attributes: Attributes) {
    this.loop = attributes.has('loop');
  }

  getExecutor(root: ContainerNode, message: RoundMessage, resourceManager: IResourceManager): BaseOnceExecute[] {
    this.resourceManager = resourceManager;
    return this.getExecutorCore(root, new ExecuteContext(message));
  }

  protected abstract getExecutorCore(root: ContainerNode, context: ExecuteContext): BaseOnceExecute[];

  protected executorOf({ game }: ContainerNode, action: AbstractAction) {
    return new ActionExecute(game, this.loop ? new RepeatAction(action) : action, this.isInitial && !this.loop);
  }
}

export abstract class ElementExecuteContainer extends BaseExecuteContainer {
  elementId: string | undefined;

  override load(attributes: Attributes) {
    super.load(attributes);
    this.elementId = attributes.get('elementId');
  }

  protected getExecutorCore(root: ContainerNode, context: ExecuteContext) {
    return this.getExecutorCoreList(root, context.evalAsEnumerable(this.elementId).map(String), context);
  }

  protected abstract getExecutorCoreList(
    root: ContainerNode,
    ids: string[],
    context: ExecuteContext,
  ): BaseOnceExecute[];
}

/** Gives each element the value at its place. The last value serves for the elements beyond. */
export const pairUp = <T>(ids: readonly string[], values: readonly T[]): [id: string, value: T][] =>
  values.length ? ids.map((id, index) => [id, values[index] ?? values.at(-1)!]) : [];

export abstract class TargetExecuteContainer extends ElementExecuteContainer {
  targetId: string | undefined;

  override load(attributes: Attributes) {
    super.load(attributes);
    this.targetId = attributes.get('targetId');
  }

  protected getExecutorCoreList(root: ContainerNode, ids: string[], context: ExecuteContext) {
    const targets = context.evalAsEnumerable(this.targetId).map(String);
    return pairUp(ids, targets.length ? targets : ['']).map(
      ([id, target], index) => new FunctionExecute(this.getAction(root, id, target, context), this.isInitial && !index),
    );
  }

  protected abstract getAction(root: ContainerNode, id: string, target: string, context: ExecuteContext): () => void;
}

export abstract class ActionExecuteContainer extends ElementExecuteContainer {
  duration: string | undefined;
  actionDuration = 0;

  override load(attributes: Attributes) {
    super.load(attributes);
    this.duration = attributes.get('duration');
  }

  protected override getExecutorCore(root: ContainerNode, context: ExecuteContext) {
    if (this.duration) this.actionDuration = Math.trunc(Number(context.eval(this.duration))) || 0;
    return super.getExecutorCore(root, context);
  }
}

export abstract class RangeActionContainer extends ActionExecuteContainer {
  startValue: string | undefined;
  endValue: string | undefined;
  speed = 1;

  override load(attributes: Attributes) {
    super.load(attributes);
    this.startValue = attributes.get('startValue');
    this.endValue = attributes.get('endValue');
    this.speed = AttributeHelper.getAttributeAsDouble(attributes, 'speed', 1);
  }
}
