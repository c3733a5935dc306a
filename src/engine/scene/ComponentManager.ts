import type { AbstractNode } from '../nodes/AbstractNode';
import type { ContainerNode } from '../nodes/ContainerNode';
import { RemoveMode } from '../nodes/nodeEnums';

/** The topmost nodes of the scene: screens and what lies over them. */
export class ComponentManager {
  constructor(private readonly root: ContainerNode) {}

  add(node: AbstractNode) {
    this.root.addChild(node);
  }

  remove(node: AbstractNode, mode = RemoveMode.Remove) {
    this.root.removeChild(node, mode);
  }

  removeAll(mode: RemoveMode) {
    this.root.removeAllChildren(mode);
  }

  contains(node: AbstractNode): boolean {
    return node.parent === this.root;
  }

  raiseToTop(node: AbstractNode) {
    if (!this.contains(node)) return;
    node.drawOrder = Math.max(...this.root.children.map((other) => other.drawOrder));
    this.root.addChild(node);
  }
}
