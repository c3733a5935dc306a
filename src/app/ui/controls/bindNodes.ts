import { InvalidOperationException } from '#core/errors';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { nodeKinds, type NodeKinds } from '#engine/nodes/nodeKinds';
import { declaredNodes, type NodeContract, type NodeContracts } from '#engine/scene/contract';

export type BoundNodes = Record<string, AbstractNode | readonly AbstractNode[]>;

/** Finds the nodes that a control declares. The children of a numbered node are collected into lists as well. */
export function bindNodes(
  control: string,
  contracts: NodeContracts,
  parent: ContainerNode,
  nodes: BoundNodes,
  isInList = false,
) {
  for (const [key, contract] of declaredNodes(contracts)) {
    const id = contract.series?.pattern ?? contract.id ?? key;
    const found = findNodes(parent, contract, id);
    if (!found[0]) throw new InvalidOperationException(`${control}: its scene has no ${contract.kind} "${id}"`);
    const isNumbered = isInList || !!contract.series;
    const earlier = isInList ? ((nodes[key] as AbstractNode[] | undefined) ?? []) : [];
    nodes[key] = isNumbered ? [...earlier, ...found] : found[0];
    for (const node of found) {
      if (node instanceof ContainerNode) bindNodes(control, contract.nodes, node, nodes, isNumbered);
    }
  }
}

/** Finds one node, or for a series all nodes whose ids count up without a gap. */
function findNodes(parent: ContainerNode, { kind, series }: NodeContract<keyof NodeKinds>, id: string): AbstractNode[] {
  const found: AbstractNode[] = [];
  for (;;) {
    const nodeId = series ? id.replace('{0}', `${series.first + found.length}`) : id;
    // Level by level, so that a node is not mistaken for one of the same id further down.
    const node = parent.bfSearchAs<AbstractNode>(nodeKinds[kind], nodeId);
    if (node) found.push(node);
    if (!node || !series) return found;
  }
}
