import { TextureFunction } from '../enums';
import type { IDeviceContext } from '../IDeviceContext';
import { DefaultDefines, ProgramSamplers } from '../programs/programDefines';
import type { Texture2D } from '../textures/Texture2D';
import { DefaultProgramEffect } from './DefaultProgramEffect';
import type { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

const LAYER_COUNT = 3;
const hasTexture = (layer: { texture: Texture2D | undefined }) => layer.texture !== undefined;

/** Lays up to three further textures over the drawn one, at the same texture coordinates. */
export class MultiTexture extends DefaultProgramEffect {
  static override readonly INT_TYPE = effectKinds.multitextureIntType;
  static override readonly INTERFACE_MASK = effectKinds.multitextureInterface;

  readonly layers = Array.from({ length: LAYER_COUNT }, () => ({
    texture: undefined as Texture2D | undefined,
    textureFunction: TextureFunction.Modulate,
  }));

  get hasLayers() {
    return this.layers.some(hasTexture);
  }

  override setTexture(texture: Texture2D | undefined) {
    this.layers[0]!.texture = texture;
  }

  prepare(context: IDeviceContext) {
    let defines = 0;
    for (let layer = 0; layer < LAYER_COUNT; layer++) {
      const { texture, textureFunction } = this.layers[layer]!;
      if (!texture) continue;
      this.requestTexture(context, ProgramSamplers.TEXTURE_2_SAMPLER + layer, texture, context.samplerStates[0]);
      defines |=
        (DefaultDefines.TEXTURING2 |
          (textureFunction === TextureFunction.Add ? DefaultDefines.ADD1 : DefaultDefines.MODULATE1)) <<
        layer;
    }
    return defines;
  }

  equals(other: Effect): boolean {
    if (!(other instanceof MultiTexture)) return false;
    for (let layer = 0; layer < LAYER_COUNT; layer++) {
      const { texture, textureFunction } = other.layers[layer]!;
      if (texture !== this.layers[layer]!.texture || textureFunction !== this.layers[layer]!.textureFunction) {
        return false;
      }
    }
    return true;
  }
}
