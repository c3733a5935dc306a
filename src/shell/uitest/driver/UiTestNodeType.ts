import { AbstractButtonNode } from '#engine/nodes/AbstractButtonNode';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ParticleRendererNode } from '#engine/nodes/effects/particles/ParticleRendererNode';
import { SoundNode } from '#engine/nodes/media/SoundNode';
import { SoundSceneObject } from '#engine/nodes/media/SoundSceneObject';
import { VideoNode } from '#engine/nodes/media/VideoNode';
import { VideoPlayerNode } from '#engine/nodes/media/VideoPlayerNode';
import { TextEditorSceneObject } from '#engine/nodes/older/textSceneObjects';
import { PrimitiveNode } from '#engine/nodes/sprites/PrimitiveNode';
import { ShadingTextureNode } from '#engine/nodes/sprites/ShadingTextureNode';
import { SpriteRendererNode } from '#engine/nodes/sprites/SpriteRendererNode';
import { TextEditorNode } from '#engine/nodes/text/TextEditorNode';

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
  if ('soundModel' in node || node instanceof SoundNode || node instanceof SoundSceneObject) {
    return UiTestNodeType.SOUND;
  }
  if ('textRenderer' in node) return UiTestNodeType.TEXT;
  if (node instanceof TextEditorNode || node instanceof TextEditorSceneObject) return UiTestNodeType.TEXT_EDIT;
  if (node instanceof VideoNode || node instanceof VideoPlayerNode) return UiTestNodeType.VIDEO;
  if ('spriteRenderer' in node || 'textureRenderer' in node || imageKinds.some((kind) => node instanceof kind)) {
    return UiTestNodeType.IMAGE;
  }
  return node instanceof ParticleRendererNode ? UiTestNodeType.PARTICLES : UiTestNodeType.OTHER;
}
