import type { IPoint } from '../graphics/math/Vector2D';
import type { AbstractNode } from './AbstractNode';
import type { Event } from './events';

/** Brings events to the nodes of a scene. */
export class SceneLayer {
  /** The event goes through the tree, from the topmost node down. */
  sendEvent(root: AbstractNode, event: Event) {
    if (isReachable(root)) root.dispatchEvent(event);
  }

  /** The event goes to the one node. */
  processEvent(node: AbstractNode, event: Event) {
    node.processEvent(event);
  }

  getRoot(node: AbstractNode): AbstractNode {
    return node.parent ? this.getRoot(node.parent) : node;
  }

  /** The node that a touch at this point would reach. Nothing is sent. */
  findTouchTarget(root: AbstractNode, point: IPoint): AbstractNode | undefined {
    return isReachable(root) ? root.touchedAt(point) : undefined;
  }
}

const isReachable = (node: AbstractNode) => node.active && node.visible && !node.hidden;
