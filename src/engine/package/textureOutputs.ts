import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { Texture2D } from '../graphics/textures/Texture2D';
import { EffectTextureNode } from '../nodes/sprites/EffectTextureNode';
import { TextureMaskNode } from '../nodes/sprites/TextureMaskNode';
import { TextureNode } from '../nodes/sprites/TextureNode';
import { TextureOutputType } from './format';
import type { SceneBuild } from './SceneBuild';

/** The component that a node registers when it draws into a texture. */
export interface ITextureProducer {
  readonly textureReady: Signal<[texture: Texture2D]>;
}
export const ITextureProducer = service<ITextureProducer>('ITextureProducer');

export interface ITextureOutput {
  setData(texture: Texture2D): void;
}

export class CompositeTextureOutput implements ITextureOutput {
  constructor(private readonly outputs: readonly ITextureOutput[]) {}

  setData(texture: Texture2D) {
    for (const output of this.outputs) output.setData(texture);
  }
}

const consumers = {
  [TextureOutputType.Texture]: TextureNode,
  [TextureOutputType.Mask]: TextureMaskNode,
  [TextureOutputType.EffectTexture]: EffectTextureNode,
};

export function createTextureOutput(scene: SceneBuild, type: TextureOutputType, nodeIndex?: number): ITextureOutput {
  const consumer = scene.node<TextureNode | TextureMaskNode | EffectTextureNode>(nodeIndex, consumers[type]);
  return { setData: (texture) => (consumer.texture = texture) };
}
