import type { IDeviceContext } from '../IDeviceContext';
import type { Transform2D } from '../math/Transform2D';
import { ProgramSamplers } from '../programs/programDefines';
import type { Texture2D } from '../textures/Texture2D';
import { DefaultProgramEffect } from './DefaultProgramEffect';
import type { Effect } from './Effect';
import { MaskUnit } from './MaskUnit';

/** An effect that is steered by the first channel of a map in the world; the shader places it as mask unit 4. */
export abstract class MapEffect extends DefaultProgramEffect {
  enable = true;
  abstract factor: number;
  abstract smoothStep: number;
  protected abstract readonly userDefine: number;
  private readonly map = new MaskUnit();
  private readonly parameters = {
    maskUnits: [undefined, undefined, undefined, this.map.parameters],
    factor: 0,
    smoothStep: 0,
  };

  override get data() {
    return this.parameters;
  }

  get samplerState() {
    return this.renderSupport.samplerStatesManager.linearClamp;
  }

  override setTexture(texture: Texture2D | undefined, worldTransform?: Transform2D) {
    this.map.set(texture, worldTransform);
  }

  prepare(context: IDeviceContext) {
    const { texture } = this.map;
    if (!texture || !this.enable) return 0;
    this.requestTexture(context, ProgramSamplers.TEXTURE_4_SAMPLER, texture, this.samplerState);
    this.map.calculate(texture);
    this.parameters.factor = this.factor;
    this.parameters.smoothStep = this.smoothStep;
    return this.userDefine;
  }

  equals(other: Effect): boolean {
    return (
      other instanceof MapEffect &&
      other.intType === this.intType &&
      other.enable === this.enable &&
      other.factor === this.factor &&
      other.smoothStep === this.smoothStep &&
      other.samplerState === this.samplerState &&
      other.map.equals(this.map)
    );
  }
}
