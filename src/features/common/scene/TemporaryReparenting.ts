import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { Handle } from '#core/tasks/Handle';
import { ContainerNode } from '#engine/nodes/ContainerNode';

/** Keeps a control under another parent until it is disposed. */
export class TemporaryReparenting extends Handle {
  constructor(control: SceneUiControlBase, newParent: ContainerNode) {
    const { parent } = control.rootNode;
    super(() => TemporaryReparenting.changeParent(control, parent instanceof ContainerNode ? parent : undefined));
    TemporaryReparenting.changeParent(control, newParent);
  }

  static changeParent(control: SceneUiControlBase | undefined, parent: ContainerNode | undefined) {
    if (!control || control.isDisposed) return;
    const { rootNode } = control;
    if (rootNode.parent instanceof ContainerNode) rootNode.parent.removeChild(rootNode);
    // A control ends with its parent, also when that has ended while the control was away.
    if (parent?.isDisposed) control.dispose();
    else parent?.addChild(rootNode);
  }
}
