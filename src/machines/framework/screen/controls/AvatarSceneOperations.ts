import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ControlNode } from '#engine/nodes/ControlNode';

const builtInChildren = 2;
const lastAvatar = 6;

/** The first two children of an avatar node show the built-in avatar that its state names; further ones are pictures. */
export class AvatarSceneOperations {
  static assingBultinAvatar(node: ControlNode, index: number, clear = true) {
    if (clear) this.clearState(node, false);
    node.postStateMachineEvent(`${index > lastAvatar ? index % lastAvatar : Math.max(0, index)}`);
  }
  static assignSprite(node: ContainerNode, sprite: AbstractNode | undefined) {
    this.clearState(node, true);
    if (sprite) node.addChild(sprite);
  }
  static clearState(node: ContainerNode, hidden: boolean) {
    for (const child of node.children.slice(0, builtInChildren)) child.hidden = hidden;
    for (const child of node.children.slice(builtInChildren)) child.dispose();
  }
}
