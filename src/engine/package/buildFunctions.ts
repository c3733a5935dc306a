import type { IContentManager } from '../content/IContentManager';
import type { AbstractNode } from '../nodes/AbstractNode';
import { BesideTextNode } from '../nodes/BesideTextNode';
import { ButtonNode } from '../nodes/ButtonNode';
import { CheckBoxNode } from '../nodes/CheckBoxNode';
import { ContainerNode } from '../nodes/ContainerNode';
import { ControlNode } from '../nodes/ControlNode';
import { ProgressBarNode } from '../nodes/controls/ProgressBarNode';
import { ScrollAreaNode } from '../nodes/controls/scrolling/ScrollAreaNode';
import { ScrollBarNode } from '../nodes/controls/scrolling/ScrollBarNode';
import { TableNode } from '../nodes/controls/table/TableNode';
import { WidgetNode } from '../nodes/controls/WidgetNode';
import { OcclusionLightMapNode } from '../nodes/effects/lights/lightMapNodes';
import {
  BlendTransformNode,
  InverseKinematic2Node,
  InverseKinematic3Node,
} from '../nodes/effects/meshes/constraintNodes';
import { BonesNode, MeshNode, MeshNode2, SkinnedMeshNode } from '../nodes/effects/meshes/meshNodes';
import { ParticleRendererNode } from '../nodes/effects/particles/ParticleRendererNode';
import { CameraNode } from '../nodes/effects/space/CameraNode';
import { DirectionLightNode, MultiLightModelNode, PointLightNode } from '../nodes/effects/space/lightNodes';
import { ViewNode } from '../nodes/effects/space/ViewNode';
import {
  NodeLayoutContentNode,
  NodeLayoutContentNode2,
  RasterizerLayoutContentNode,
  TextBlockLayoutContentNode,
  TextLineLayoutContentNode,
} from '../nodes/layout/contentNodes';
import {
  AltLayoutElementNode,
  BoundsLayoutElementNode,
  LayoutElementNode,
  LayoutElementTextNode,
} from '../nodes/layout/LayoutElementNode';
import { LinearLayoutGroupNode } from '../nodes/layout/LinearLayoutGroupNode';
import { SoundNode } from '../nodes/media/SoundNode';
import { StreamingVideoNode } from '../nodes/media/StreamingVideoNode';
import type { MethodMap } from '../nodes/MethodMap';
import { ColorCorrectionNode } from '../nodes/models/ColorCorrectionNode';
import { CullingContainerNode } from '../nodes/models/CullingContainerNode';
import { RasterizerNode } from '../nodes/models/RasterizerNode';
import { ReferenceTransformNode } from '../nodes/models/ReferenceTransformNode';
import { RenderStatesControlNode } from '../nodes/models/RenderStatesControlNode';
import { RenderStatesNode } from '../nodes/models/RenderStatesNode';
import { TimeScaleNode } from '../nodes/models/TimeScaleNode';
import { VertexColorNode } from '../nodes/models/VertexColorNode';
import type { PropertyMap } from '../nodes/PropertyMap';
import { ScreenEdgeNode } from '../nodes/ScreenEdgeNode';
import { EffectTextureNode } from '../nodes/sprites/EffectTextureNode';
import { OffsetSpriteNode } from '../nodes/sprites/OffsetSpriteNode';
import { PrimitiveNode } from '../nodes/sprites/PrimitiveNode';
import { RenderTargetRendererNode } from '../nodes/sprites/RenderTargetRendererNode';
import { SpriteNode } from '../nodes/sprites/SpriteNode';
import { StretchSpriteNode } from '../nodes/sprites/StretchSpriteNode';
import { TextureMaskNode, TextureMaskNode2 } from '../nodes/sprites/TextureMaskNode';
import { TextureNode } from '../nodes/sprites/TextureNode';
import { BitmapTextNode } from '../nodes/text/BitmapTextNode';
import { MultilineDynamicTextNode } from '../nodes/text/DynamicTextNode';
import { MultilineBitmapTextNode } from '../nodes/text/MultilineBitmapTextNode';
import { TextEditorNode } from '../nodes/text/TextEditorNode';
import { MultilineTtfTextNode, TtfTextNode } from '../nodes/text/TtfTextNode';
import { TouchableNode } from '../nodes/TouchableNode';
import { Transform3DNode } from '../nodes/Transform3DNode';
import type { Game } from '../scene/Game';
import { NodeType } from './nodeTypes';

export interface NodeBuildContext {
  readonly game: Game;
  readonly contentManager: IContentManager | undefined;
}
interface NodeClass {
  readonly PROPERTY_MAP: PropertyMap;
  readonly METHOD_MAP: MethodMap;
}
export interface BuildFunction {
  /** Gives the property and method maps of the type. */
  readonly nodeClass: NodeClass;
  create(context: NodeBuildContext): AbstractNode;
}

const plain = (nodeClass: NodeClass & (new (game: Game) => AbstractNode)): BuildFunction => ({
  nodeClass,
  create: ({ game }) => new nodeClass(game),
});
const loading = (
  nodeClass: NodeClass & (new (game: Game, contentManager: IContentManager | undefined) => AbstractNode),
): BuildFunction => ({ nodeClass, create: ({ game, contentManager }) => new nodeClass(game, contentManager) });

/** What each node type of a package becomes. A scene with any other type is rejected. */
export const buildFunctions: Readonly<Partial<Record<NodeType, BuildFunction>>> = {
  [NodeType.Container]: plain(ContainerNode),
  [NodeType.Control]: plain(ControlNode),
  [NodeType.Touchable]: plain(TouchableNode),
  [NodeType.Widget]: plain(WidgetNode),
  [NodeType.Button]: plain(ButtonNode),
  [NodeType.CheckBox]: plain(CheckBoxNode),
  [NodeType.ScreenEdge]: plain(ScreenEdgeNode),
  [NodeType.BesideText]: plain(BesideTextNode),

  [NodeType.Sprite]: loading(SpriteNode),
  [NodeType.StretchSprite]: loading(StretchSpriteNode),
  [NodeType.OffsetSprite]: loading(OffsetSpriteNode),
  [NodeType.Texture]: loading(TextureNode),
  [NodeType.EffectTexture]: loading(EffectTextureNode),
  [NodeType.TextureMask]: loading(TextureMaskNode),
  [NodeType.TextureMask2]: loading(TextureMaskNode2),
  [NodeType.Primitive]: plain(PrimitiveNode),
  [NodeType.RenderTargetRenderer]: plain(RenderTargetRendererNode),

  [NodeType.ColorCorrection]: plain(ColorCorrectionNode),
  [NodeType.CullingContainer]: plain(CullingContainerNode),
  [NodeType.Rasterizer]: plain(RasterizerNode),
  [NodeType.ReferenceTransform]: plain(ReferenceTransformNode),
  [NodeType.RenderStatesControl]: plain(RenderStatesControlNode),
  [NodeType.RenderStates]: plain(RenderStatesNode),
  [NodeType.TimeScale]: plain(TimeScaleNode),
  [NodeType.VertexColor]: plain(VertexColorNode),

  [NodeType.FontTextLine]: loading(BitmapTextNode),
  [NodeType.FontTextBlock]: loading(MultilineBitmapTextNode),
  [NodeType.TtfText]: loading(TtfTextNode),
  [NodeType.MultilineTtfText]: loading(MultilineTtfTextNode),
  [NodeType.MultilineDynamicText]: loading(MultilineDynamicTextNode),
  [NodeType.TextEditor]: plain(TextEditorNode),

  [NodeType.ProgressBar]: plain(ProgressBarNode),
  [NodeType.ScrollArea]: plain(ScrollAreaNode),
  [NodeType.ScrollBar]: plain(ScrollBarNode),
  [NodeType.Table]: plain(TableNode),
  [NodeType.LinearLayoutGroup]: plain(LinearLayoutGroupNode),
  [NodeType.LayoutElement]: plain(LayoutElementNode),
  [NodeType.LayoutElementText]: plain(LayoutElementTextNode),
  [NodeType.AltLayoutElement]: plain(AltLayoutElementNode),
  [NodeType.BoundsLayoutElement]: plain(BoundsLayoutElementNode),
  [NodeType.RasterizerLayoutContent]: plain(RasterizerLayoutContentNode),
  [NodeType.NodeLayoutContent]: plain(NodeLayoutContentNode),
  [NodeType.TextBlockLayoutContent]: plain(TextBlockLayoutContentNode),
  [NodeType.TextLineLayoutContent]: plain(TextLineLayoutContentNode),
  [NodeType.NodeLayoutContent2]: plain(NodeLayoutContentNode2),

  [NodeType.Sound]: loading(SoundNode),
  [NodeType.StreamingVideo]: loading(StreamingVideoNode),

  [NodeType.ParticleRenderer]: loading(ParticleRendererNode),
  [NodeType.ParticleRenderer2]: loading(ParticleRendererNode),
  [NodeType.Mesh]: loading(MeshNode),
  [NodeType.Mesh2]: loading(MeshNode2),
  [NodeType.SkinnedMesh]: loading(SkinnedMeshNode),
  [NodeType.Bones]: plain(BonesNode),
  [NodeType.BlendTransform]: plain(BlendTransformNode),
  [NodeType.InverseKinematic2]: plain(InverseKinematic2Node),
  [NodeType.InverseKinematic3]: plain(InverseKinematic3Node),
  [NodeType.OcclusionLightMap]: loading(OcclusionLightMapNode),

  [NodeType.Transform3D]: plain(Transform3DNode),
  [NodeType.Camera]: plain(CameraNode),
  [NodeType.View]: plain(ViewNode),
  [NodeType.MultiLightModel]: plain(MultiLightModelNode),
  [NodeType.PointLight]: plain(PointLightNode),
  [NodeType.DirectionLight]: plain(DirectionLightNode),
};

export const PROPERTY_MAPS = /* @__PURE__ */ mapsByNodeType('PROPERTY_MAP');
export const METHOD_MAPS = /* @__PURE__ */ mapsByNodeType('METHOD_MAP');

/** A class makes its map when a scene first asks for it. */
function mapsByNodeType<K extends keyof NodeClass>(key: K): Readonly<Partial<Record<number, NodeClass[K]>>> {
  const maps = {};
  for (const [type, { nodeClass }] of Object.entries(buildFunctions)) {
    Object.defineProperty(maps, type, { get: () => nodeClass[key] });
  }
  return maps;
}
