import type { TextureAddressMode } from '../enums';
import { DefaultDefines } from '../programs/programDefines';
import { SamplerDescription } from '../states/SamplerDescription';
import { effectKinds } from './EffectRegistrator';
import { MapEffect } from './MapEffect';

/** Shifts the texture coordinates by (map + `smoothStep`) × `factor`. */
export class Displacement extends MapEffect {
  static override readonly INT_TYPE = effectKinds.displacementIntType;
  static override readonly INTERFACE_MASK = effectKinds.displacementInterface;

  factor = 1;
  smoothStep = 0;
  protected readonly userDefine = DefaultDefines.DISPLACEMENT;
  private sampler = this.renderSupport.samplerStatesManager.linearClamp;

  override get samplerState() {
    return this.sampler;
  }

  get uAddressMode() {
    return this.sampler.description.addressModeU;
  }

  set uAddressMode(mode: TextureAddressMode) {
    this.setAddressModes(mode, this.vAddressMode);
  }

  get vAddressMode() {
    return this.sampler.description.addressModeV;
  }

  set vAddressMode(mode: TextureAddressMode) {
    this.setAddressModes(this.uAddressMode, mode);
  }

  private setAddressModes(u: TextureAddressMode, v: TextureAddressMode) {
    this.sampler = this.renderSupport.samplerStatesManager.getResource(SamplerDescription.getDescriptionLinear(u, v));
  }
}
