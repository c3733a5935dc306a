import type { Game } from '../../scene/Game';
import { AbstractLayoutNode } from './AbstractLayoutNode';
import { BoundsLayoutElement } from './NodeLayoutElement';

/** A container that takes the room of its bounds in a layout group, or without any that of its children. */
export class LayoutElementNode<S extends string = string> extends AbstractLayoutNode<BoundsLayoutElement, S> {
  constructor(game: Game) {
    super(game, new BoundsLayoutElement());
    this.layoutElement.node = this;
  }

  override onChildExtentChanged() {
    if (!this.hasOwnBounds) this.layoutElement.reset();
  }

  protected override onChildAdded() {
    this.onChildExtentChanged();
  }

  protected override onChildRemoved() {
    this.onChildExtentChanged();
  }

  protected override onBoundsChanged() {
    this.layoutElement.reset();
  }
}

// Scenes and their controls tell these kinds apart; a layout treats them alike.
export class BoundsLayoutElementNode<S extends string = string> extends LayoutElementNode<S> {}
export class LayoutElementTextNode<S extends string = string> extends LayoutElementNode<S> {}
export class AltLayoutElementNode<S extends string = string> extends LayoutElementNode<S> {}
