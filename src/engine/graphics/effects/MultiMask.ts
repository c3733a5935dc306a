import { MaskFlags, MaskMode, MultiMaskFlags } from '../enums';
import type { IDeviceContext } from '../IDeviceContext';
import type { Transform2D } from '../math/Transform2D';
import { DefaultDefines, ProgramDefines, ProgramSamplers } from '../programs/programDefines';
import type { Texture2D } from '../textures/Texture2D';
import { DefaultProgramEffect } from './DefaultProgramEffect';
import type { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';
import { MaskUnit } from './MaskUnit';

const textureUnits = [
  ProgramSamplers.MASK_SAMPLER,
  ProgramSamplers.TEXTURE_2_SAMPLER,
  ProgramSamplers.TEXTURE_3_SAMPLER,
  ProgramSamplers.TEXTURE_4_SAMPLER,
];
const modeDefines = {
  [MaskMode.Add]: DefaultDefines.MULTIMASKADD,
  [MaskMode.Multiply]: DefaultDefines.MULTIMASKMULT,
  [MaskMode.Xor]: DefaultDefines.MULTIMASKXOR,
};

/** Applies up to four masks at once. */
export class MultiMask extends DefaultProgramEffect {
  static override readonly INT_TYPE = effectKinds.multiMaskIntType;
  static override readonly INTERFACE_MASK = effectKinds.multiMaskInterface;

  maskFlags: number = MultiMaskFlags.None;
  mode = MaskMode.Add;
  readonly units = textureUnits.map(() => new MaskUnit());
  private readonly parameters = { maskUnits: this.units.map((unit) => unit.parameters) };

  override get data() {
    return this.parameters;
  }

  override setTexture(texture: Texture2D | undefined, worldTransform?: Transform2D) {
    this.units[0]!.set(texture, worldTransform);
    this.maskFlags |= MultiMaskFlags.EnableMask1;
  }

  prepare(context: IDeviceContext) {
    const { linearClamp, nearestClamp } = this.renderSupport.samplerStatesManager;
    let defines = 0;
    for (let index = 0; index < this.units.length; index++) {
      const unit = this.units[index]!;
      const flags = this.maskFlags >> (2 * index);
      if (!unit.texture || !(flags & MaskFlags.Enable)) continue;
      this.requestTexture(
        context,
        textureUnits[index]!,
        unit.texture,
        flags & MaskFlags.Nearest ? nearestClamp : linearClamp,
      );
      unit.calculate(unit.texture, index === 0);
      defines |= DefaultDefines.MULTIMASK1 << index;
      if (index === 0 && unit.texture.programDefines & ProgramDefines.RENDERTARGET) {
        defines |= DefaultDefines.RENDERTARGET4;
      }
    }
    return defines && defines | modeDefines[this.mode];
  }

  equals(other: Effect): boolean {
    if (!(other instanceof MultiMask) || other.maskFlags !== this.maskFlags || other.mode !== this.mode) return false;
    for (let index = 0; index < this.units.length; index++) {
      if ((this.maskFlags >> (2 * index)) & MaskFlags.Enable && !other.units[index]!.equals(this.units[index]!)) {
        return false;
      }
    }
    return true;
  }
}
