import type { IDeviceContext } from '../IDeviceContext';
import { SdfParameters } from '../programs/programData';
import { ProgramSamplers, ProgramType, SdfDefines } from '../programs/programDefines';
import type { Texture2D } from '../textures/Texture2D';
import { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';

/** Draws a distance field as a face with an outline, over an under-layer. */
export class SignedDistanceField extends Effect {
  static override readonly INT_TYPE = effectKinds.sdfIntType;
  static override readonly INTERFACE_MASK = effectKinds.sdfInterface;

  readonly parameters = new SdfParameters();
  enableFace = true;
  enableOutline = false;
  enableUnderLayer = false;
  /** They belong to the face, the outline and the under-layer. */
  readonly dissolveTextures: (Texture2D | undefined)[] = [undefined, undefined, undefined];

  override setTexture(texture: Texture2D | undefined) {
    this.dissolveTextures[0] = texture;
  }

  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    if (!context.textures[ProgramSamplers.TEXTURE_1_SAMPLER]) {
      return this.renderSupport.defaultEffect.begin(context, defines);
    }
    let ownDefines =
      (this.enableFace ? SdfDefines.FACE : 0) |
      (this.enableOutline ? SdfDefines.OUTLINE : 0) |
      (this.enableUnderLayer ? SdfDefines.UNDERLAYER : 0);
    for (let layer = 0; layer < this.dissolveTextures.length; layer++) {
      const texture = this.dissolveTextures[layer];
      if (!texture) continue;
      this.requestTexture(context, ProgramSamplers.TEXTURE_2_SAMPLER + layer, texture);
      ownDefines |= SdfDefines.TEXTURING2 << layer;
    }
    return this.beginProgram(context, ProgramType.DISTANCE_FIELD, defines, ownDefines | userDefines, this.parameters);
  }

  /** Comparing all three layers would cost more than the draw that it might save. */
  equals(other: Effect): boolean {
    return other === this;
  }
}
