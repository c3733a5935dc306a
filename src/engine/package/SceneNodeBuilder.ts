import type { AbstractNode } from '../nodes/AbstractNode';
import { ContainerNode } from '../nodes/ContainerNode';
import { buildFunctions, type NodeBuildContext } from './buildFunctions';
import type { NodeType } from './nodeTypes';
import { checkValueType, type ReflectInfo } from './ReflectInfo';
import type { SceneBuild } from './SceneBuild';
import type { NodeResource } from './sceneResources';

export interface NodeBuildState {
  /** The nodes that were built so far, by position. */
  readonly nodes: AbstractNode[];
  /** How many levels each of them holds. */
  readonly depths: number[];
  currentIndex: number;
}
export interface NodeBuildResult {
  readonly nodes: readonly AbstractNode[];
  readonly root: AbstractNode | undefined;
}

/** A node costs about as much as this many look-ups. */
const stepsPerNode = 8;

/** Makes the nodes of a scene. Children stand before their parents, so the root is the last. */
export class SceneNodeBuilder {
  constructor(
    private readonly context: NodeBuildContext,
    private readonly reflectInfos: readonly ReflectInfo[],
  ) {}

  buildNodes(scene: SceneBuild, order: readonly number[], records: readonly NodeResource[]): NodeBuildResult {
    const state: NodeBuildState = { nodes: scene.nodes, depths: [], currentIndex: 0 };
    scene.step(stepsPerNode * order.length);
    for (; state.currentIndex < order.length; state.currentIndex++) {
      const record = records[order[state.currentIndex]!]!;
      const { type } = record.nodeType;
      const build =
        buildFunctions[type as NodeType] ?? scene.fail(`node ${state.currentIndex} is of the unknown type ${type}`);
      const node = build.create(this.context);
      state.nodes.push(node);
      this.addChildren(scene, node, record, state);
      this.setProperties(scene, node, record);
    }
    return { nodes: state.nodes, root: state.nodes.at(-1) };
  }

  private addChildren(scene: SceneBuild, node: AbstractNode, { children }: NodeResource, state: NodeBuildState) {
    const { nodes, depths, currentIndex } = state;
    let depth = 0;
    for (let place = 0; place < children.length; place++) {
      const index = children[place]!;
      const child = nodes[index];
      if (!child || child === node || child.parent || !(node instanceof ContainerNode)) {
        scene.fail(`node ${index} cannot be a child of node ${currentIndex}`);
      }
      node.addSceneChild(child);
      depth = Math.max(depth, depths[index]! + 1);
    }
    scene.checkDepth(depth, 'node', currentIndex);
    depths.push(depth);
  }

  /** A property that the class lacks is skipped. */
  private setProperties(scene: SceneBuild, node: AbstractNode, record: NodeResource) {
    const { nodeType, propertiesIndices, propertiesValue } = record;
    const info = this.reflectInfos[nodeType.index]!;
    if (!info.isChecked) {
      for (const [place, holder] of info.propertyHolder.entries()) {
        if (holder) checkValueType(scene, node, holder, nodeType.propertyTypes[place]!.type);
      }
      info.isChecked = true;
    }
    scene.step(propertiesIndices.length >> 2);
    for (let place = 0; place < propertiesIndices.length; place++) {
      info.propertyHolder[propertiesIndices[place]!]?.set(node, propertiesValue[place]);
    }
  }
}
