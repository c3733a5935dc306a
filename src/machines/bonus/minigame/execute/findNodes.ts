import { InvalidOperationException } from '#core/errors';
import { AbstractNode } from '#engine/nodes/AbstractNode';
import { ContainerNode, type NodeClass } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';

/** Returns all nodes with that id. In a path such as "item_3.value" each id is looked for inside the one before. */
export function findNodes<T extends AbstractNode>(
  root: AbstractNode | undefined,
  path: string,
  type: NodeClass<T>,
): T[] {
  let found = root ? [root] : [];
  for (const id of path.split('.')) {
    found = found.flatMap((node) => (node instanceof ContainerNode ? node.findAllById(AbstractNode, id) : []));
  }
  return found.filter((node): node is T => node instanceof type);
}

export function requireNode<T extends AbstractNode>(
  root: AbstractNode | undefined,
  path: string,
  type: NodeClass<T>,
): T {
  const [node] = findNodes(root, path, type);
  if (!node) throw new InvalidOperationException(`The bonus scene has no ${type.name} "${path}"`);
  return node;
}

/** Posts the event to all nodes with that path. Art without them is no error. */
export function postState(root: AbstractNode | undefined, path: string, event: string) {
  for (const node of findNodes(root, path, ControlNode)) node.postStateMachineEvent(event);
}

/** Begins the sound of a state, also when it was the last that was heard. */
export function playSound(root: AbstractNode | undefined, path: string, state: string) {
  for (const event of ['off', state]) postState(root, path, event);
}
