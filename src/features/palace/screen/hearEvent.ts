import type { ContainerNode } from '#engine/nodes/ContainerNode';

/** Runs the handler whenever the scene raises the event at that node. */
export function hearEvent(node: ContainerNode, eventName: string, handler: () => unknown) {
  node.addFilterOnlyOnce(eventName, () => {
    hearEvent(node, eventName, handler);
    handler();
  });
}
