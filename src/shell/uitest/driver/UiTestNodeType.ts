import { AbstractButtonNode } from '../../../engine/nodes/AbstractButtonNode';
import type { AbstractNode } from '../../../engine/nodes/AbstractNode';
import { TextEditorSceneObject } from '../../../engine/nodes/older/textSceneObjects';
import { PrimitiveNode } from '../../../engine/nodes/sprites/PrimitiveNode';
import { ShadingTextureNode } from '../../../engine/nodes/sprites/ShadingTextureNode';
import { SpriteRendererNode } from '../../../engine/nodes/sprites/SpriteRendererNode';
import { TextEditorNode } from '../../../engine/nodes/text/TextEditorNode';
import { classNamesOf } from '../sceneGeometry';

export enum UiTestNodeType {
  GAME = 'Game',
  IMAGE = 'Image',
  VIDEO = 'Video',
  SOUND = 'Sound',
  BUTTON = 'Button',
  TEXT = 'Text',
  TEXT_EDIT = 'TextEdit',
  PARTICLES = 'Particles',
  OTHER = 'Other',
  UNDEFINED = 'Undefined',
}

const imageKinds = [SpriteRendererNode, ShadingTextureNode, PrimitiveNode];

/** The first rule that holds decides. */
export function getNodeType(node: AbstractNode): UiTestNodeType {
  if (node instanceof AbstractButtonNode) return UiTestNodeType.BUTTON;
  if ('soundModel' in node) return UiTestNodeType.SOUND;
  if ('textRenderer' in node) return UiTestNodeType.TEXT;
  if (node instanceof TextEditorNode || node instanceof TextEditorSceneObject) return UiTestNodeType.TEXT_EDIT;
  if ('videoDescription' in node) return UiTestNodeType.VIDEO;
  if ('spriteRenderer' in node || 'textureRenderer' in node || imageKinds.some((kind) => node instanceof kind))
    return UiTestNodeType.IMAGE;
  return classNamesOf(node).includes('ParticleRendererNode') ? UiTestNodeType.PARTICLES : UiTestNodeType.OTHER;
}
