import type { AbstractNode } from '../../nodes/AbstractNode';
import { AbstractIntervalAction } from './AbstractIntervalAction';
import { EmptyIntervalAction } from './EmptyIntervalAction';
import { ParallelInterval } from './ParallelInterval';

/** Makes one action of the animations of one name in a tree of nodes. */
export class NodeActionCollector {
  /** Collects depth first. It skips every node that is no control node, together with that node's descendants. */
  static collectSingleAction(node: AbstractNode | undefined, name: string, list: AbstractIntervalAction[]) {
    if (!node?.isControlNode()) return;
    const action = node.actions.get(name);
    if (action instanceof AbstractIntervalAction) list.push(action);
    for (const child of node.children) NodeActionCollector.collectSingleAction(child, name, list);
  }

  static makeActionFromList(list: readonly AbstractIntervalAction[]): AbstractIntervalAction;
  static makeActionFromList(list: readonly AbstractIntervalAction[] | undefined): AbstractIntervalAction | undefined;

  static makeActionFromList(list: readonly AbstractIntervalAction[] | undefined) {
    if (!list) return undefined;
    return list.length > 1 ? new ParallelInterval(list) : (list[0] ?? new EmptyIntervalAction());
  }
}
