import type { AbstractNode } from '#engine/nodes/AbstractNode';

/** One node that draws an accessory. It is hidden until it is shown. */
export class PetAccessoryNode {
  constructor(private readonly node: AbstractNode) {
    this.hide();
  }

  show() {
    this.node.visible = true;
  }

  hide() {
    this.node.visible = false;
  }

  isVisible() {
    return this.node.visible;
  }
}

/** Shows and hides what a character wears. An accessory may be drawn by several nodes, or by none. */
export class PetAccessoryVisibility {
  constructor(private readonly nodes: ReadonlyMap<number, readonly PetAccessoryNode[]>) {}

  showAccessory(id: number) {
    for (const node of this.nodesOf(id)) node.show();
  }

  hideAccessory(id: number) {
    for (const node of this.nodesOf(id)) node.hide();
  }

  isAccessoryVisible(id: number): boolean {
    return this.nodesOf(id).every((node) => node.isVisible());
  }

  hideAll() {
    for (const id of this.nodes.keys()) this.hideAccessory(id);
  }

  private nodesOf(id: number) {
    return this.nodes.get(id) ?? [];
  }
}
