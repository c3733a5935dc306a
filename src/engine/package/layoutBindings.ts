import type { AbstractNode } from '../nodes/AbstractNode';
import { ScrollAreaNode } from '../nodes/controls/scrolling/ScrollAreaNode';
import { ScrollBarNode } from '../nodes/controls/scrolling/ScrollBarNode';
import { AbstractLayoutNode } from '../nodes/layout/AbstractLayoutNode';
import {
  RasterizerLayoutContentNode,
  TextBlockLayoutContentNode,
  TextLineLayoutContentNode,
} from '../nodes/layout/contentNodes';
import { LayoutElementContentNode } from '../nodes/layout/LayoutElementContentNode';
import { LinearLayoutGroupNode } from '../nodes/layout/LinearLayoutGroupNode';
import { RasterizerNode } from '../nodes/models/RasterizerNode';
import { TextRendererNode } from '../nodes/text/TextRendererNode';
import { none } from './format';
import type { SceneBuild } from './SceneBuild';

export function bindLayoutElements(scene: SceneBuild) {
  for (const binding of scene.pick(scene.records.layoutElementBindings, scene.lists.layoutElementIndices)) {
    const { layoutGroupNodeIndex: groupIndex, layoutElementNodeIndex: elementIndex } = binding;
    const group = scene.node(groupIndex, LinearLayoutGroupNode);
    const element = scene.node<AbstractLayoutNode>(elementIndex, AbstractLayoutNode);
    // This also keeps groups from holding each other in a circle.
    if (!standsIn(element, group)) scene.fail(`node ${elementIndex} is not in its layout group ${groupIndex}`);
    group.abstractLayoutGroup.addElement(element.layoutElement);
  }
}

export function bindLayoutContents(scene: SceneBuild) {
  for (const binding of scene.pick(scene.records.layoutContentBindings, scene.lists.layoutContentIndices)) {
    const wrapper = scene.node<LayoutElementContentNode>(binding.layoutElementNodeIndex, LayoutElementContentNode);
    wrapper.setContent(scene.node<AbstractNode>(binding.layoutContentNodeIndex, contentClassOf(wrapper)));
  }
}

export function bindScrollBars(scene: SceneBuild) {
  const barAt = (index: number) => (index === none ? undefined : scene.node(index, ScrollBarNode));
  for (const binding of scene.pick(scene.records.scrollBarBindings, scene.lists.scrollBarIndices)) {
    const area = scene.node(binding.scrollAreaNodeIndex, ScrollAreaNode);
    area.horizontalBar = barAt(binding.hScrollBarNodeIndex);
    area.verticalBar = barAt(binding.vScrollBarNodeIndex);
  }
}

function standsIn({ parent }: AbstractNode, ancestor: AbstractNode): boolean {
  return parent !== undefined && (parent === ancestor || standsIn(parent, ancestor));
}

function contentClassOf(wrapper: LayoutElementContentNode) {
  if (wrapper instanceof TextLineLayoutContentNode || wrapper instanceof TextBlockLayoutContentNode) {
    return TextRendererNode;
  }
  return wrapper instanceof RasterizerLayoutContentNode ? RasterizerNode : undefined;
}
