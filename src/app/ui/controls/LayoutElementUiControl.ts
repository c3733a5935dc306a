import { InvalidOperationException } from '#core/errors';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ILayoutElementSource, LayoutElement } from '#engine/nodes/layout/LayoutElement';
import { AltLayoutElementNode, LayoutElementNode, LayoutElementTextNode } from '#engine/nodes/layout/LayoutElementNode';
import { SceneUiControlBase } from './SceneUiControlBase';

/** A control that a layout group can place. */
export interface ILayoutElementUiControl extends SceneUiControlBase, ILayoutElementSource {}

export abstract class LayoutElementUiControlBase extends SceneUiControlBase implements ILayoutElementUiControl {
  abstract get layoutElementInterface(): LayoutElement;
}

function overRoot<N extends LayoutElementNode>(kind: abstract new (...values: never) => N) {
  abstract class OverRoot extends LayoutElementUiControlBase {
    declare readonly rootNode: N;

    constructor(rootNode: ContainerNode) {
      super(rootNode);
      if (!(rootNode instanceof kind)) {
        throw new InvalidOperationException(`${new.target.name}: the root of its scene is no ${kind.name}`);
      }
    }

    get layoutElementInterface(): LayoutElement {
      return this.rootNode.layoutElementInterface;
    }
  }
  return OverRoot;
}

/** A control whose scene declares `root: 'layoutElement'`. */
export abstract class LayoutElementUiControl extends overRoot(LayoutElementNode) {}
/** A control whose scene declares `root: 'layoutElementText'`. */
export abstract class LayoutElementTextUiControl extends overRoot(LayoutElementTextNode) {}
/** A control whose scene declares `root: 'altLayoutElement'`. */
export abstract class AltLayoutElementUiControl extends overRoot(AltLayoutElementNode) {}
