import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { requiredNode } from '../requiredNode';

/** The base of a machine's popup with a wheel. Its scene has the node "wheel", which `wheelWithTexts` takes. */
export abstract class WheelPopupUiControl<Result = void> extends PopupV3Layout<Result> {
  readonly wheelObject = requiredNode(this.rootNode, ContainerNode, 'wheel');

  /** A wheel that has a look for each level has the states "level_0", "level_1" and so on. */
  setLevel(level: number) {
    if (this.wheelObject instanceof ControlNode) this.wheelObject.postStateMachineEvent(`level_${level}`);
  }
}
