import type { Game } from '../../scene/Game';
import type { AbstractNode } from '../AbstractNode';
import type { RasterizerNode } from '../models/RasterizerNode';
import type { PropertyMap } from '../PropertyMap';
import type { TextRendererNode } from '../text/TextRendererNode';
import { LayoutElementContentNode } from './LayoutElementContentNode';
import { NodeLayoutElement } from './NodeLayoutElement';
import { CollapsibleTextLayoutElement, RasterizerLayoutElement, TextBlockLayoutElement } from './rendererElements';

export class NodeLayoutContentNode extends LayoutElementContentNode<AbstractNode, NodeLayoutElement> {
  constructor(game: Game) {
    super(game, new NodeLayoutElement());
  }

  protected setContentInternal(content: AbstractNode) {
    this.layoutElement.node = content;
  }
}
export class NodeLayoutContentNode2 extends NodeLayoutContentNode {}

export class RasterizerLayoutContentNode extends LayoutElementContentNode<RasterizerNode, RasterizerLayoutElement> {
  constructor(game: Game) {
    super(game, new RasterizerLayoutElement());
  }

  protected setContentInternal(content: RasterizerNode) {
    this.layoutElement.rasterizerModel = content.rasterizerModel;
  }
}

export class TextLineLayoutContentNode extends LayoutElementContentNode<
  TextRendererNode,
  CollapsibleTextLayoutElement
> {
  constructor(game: Game) {
    super(game, new CollapsibleTextLayoutElement());
  }

  static override registerProperties(map: PropertyMap): PropertyMap {
    return super.registerProperties(registerCollapse(map));
  }

  protected setContentInternal(content: TextRendererNode) {
    this.layoutElement.textRenderer = content.textLineRenderer;
  }
}

export class TextBlockLayoutContentNode extends LayoutElementContentNode<TextRendererNode, TextBlockLayoutElement> {
  constructor(game: Game) {
    super(game, new TextBlockLayoutElement());
  }

  static override registerProperties(map: PropertyMap): PropertyMap {
    return super.registerProperties(registerCollapse(map));
  }

  /** `textRenderer` is the `dynamicTextRenderer` of a dynamic text and the `textBlockRenderer` of any other. */
  protected setContentInternal(content: TextRendererNode) {
    this.layoutElement.textBlockRenderer = content.textRenderer;
  }
}

function registerCollapse(map: PropertyMap) {
  const element = (node: { layoutElement: CollapsibleTextLayoutElement }) => node.layoutElement;
  return map.registerMember('CollapseEmptyText', element, 'collapseEmptyText', false);
}
