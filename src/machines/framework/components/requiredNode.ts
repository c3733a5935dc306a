import { InvalidOperationException } from '#core/errors';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode, NodeClass } from '#engine/nodes/ContainerNode';

/** Finds a node that a piece cannot work without. The error names what the machine's scene lacks. */
export function requiredNode<T extends AbstractNode>(parent: ContainerNode, type: NodeClass<T>, id: string): T {
  const node = parent.bfSearchAs(type, id);
  if (!node) throw new InvalidOperationException(`The scene has no ${type.name} "${id}" below "${parent.id}"`);
  return node;
}
