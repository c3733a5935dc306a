import { type ISize, Size } from '../../graphics/math/Size';
import type { Game } from '../../scene/Game';
import { ControlNode } from '../ControlNode';
import type { PropertyMap } from '../PropertyMap';
import type { ILayoutElementSource, LayoutElement } from './LayoutElement';

/** A node that a layout group can place. */
export abstract class AbstractLayoutNode<U extends LayoutElement = LayoutElement, S extends string = string>
  extends ControlNode<S>
  implements ILayoutElementSource
{
  constructor(
    game: Game,
    readonly layoutElement: U,
  ) {
    super(game);
    layoutElement.attachTo(this);
  }

  static override registerProperties(map: PropertyMap): PropertyMap {
    return super.registerProperties(registerLayoutProperties(map));
  }

  get layoutElementInterface(): LayoutElement {
    return this.layoutElement;
  }

  protected override onVisibilityChanged() {
    super.onVisibilityChanged();
    this.layoutElement.reset();
  }

  /** Fonts and pictures are there now. */
  protected override onInitialize() {
    super.onInitialize();
    this.layoutElement.reset();
  }

  protected override onDisposing(disposing: boolean) {
    this.layoutElement.group?.removeElement(this.layoutElement);
    super.onDisposing(disposing);
  }
}

export function registerLayoutProperties(map: PropertyMap) {
  type Node = { readonly layoutElement: LayoutElement };
  const sizes = { PreferredSize: 'prefferedSize', MinimumSize: 'minimumSize', FreeSpacePart: 'freeSpacePart' } as const;
  for (const [name, key] of Object.entries(sizes)) {
    const set = (node: Node, size: ISize) => (node.layoutElement[key] = size);
    map.register(name, set, (node) => node.layoutElement[key].clone(), Size.EMPTY);
  }
  return map.registerMember('MinimumFromPreferred', (node: Node) => node.layoutElement, 'minimumFromPreffered', true);
}
