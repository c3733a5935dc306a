import { ArgumentNullException } from '#core/errors';
import type { AbstractNode } from '../AbstractNode';
import { AbstractLayoutNode } from './AbstractLayoutNode';
import type { LayoutElement } from './LayoutElement';

/** Wraps an ordinary node, so that a layout group can measure and place it. */
export abstract class LayoutElementContentNode<
  T extends AbstractNode = AbstractNode,
  U extends LayoutElement = LayoutElement,
> extends AbstractLayoutNode<U> {
  content: T | undefined;

  setContentAsChild(content: T | undefined) {
    if (!content) throw new ArgumentNullException('content');
    if (this.content) this.removeChild(this.content);
    this.addChild(content);
    this.setContent(content);
  }

  /** Takes content that has its place in the scene already. */
  setContent(content: T) {
    this.content = content;
    this.setContentInternal(content);
    this.layoutElement.reset();
  }

  override onChildExtentChanged() {
    this.layoutElement.reset();
  }

  protected abstract setContentInternal(content: T): void;
}
