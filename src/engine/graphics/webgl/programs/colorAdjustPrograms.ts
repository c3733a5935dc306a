import { CONTRAST_MIDDLE, createHueTransform, FLASH_SPACE, LUMINANCE_WEIGHTS } from '../../math/colorTransforms';
import type { GlUniform } from '../GlUniformState';
import { GlProgram } from './GlProgram';

/** A program with one adjustment, which a single number controls. */
abstract class GlColorAdjustProgram extends GlProgram {
  protected abstract readonly switchName: string;

  get fragmentProgramName() {
    return 'EffectsShader.glsl';
  }

  override capabilities(list: string[]) {
    super.capabilities(list);
    list.push(this.switchName);
  }
}

/** An adjustment that scales the colour and adds something: it has a scalar and a vector. */
abstract class GlScalingProgram extends GlColorAdjustProgram {
  protected abstract readonly uniformNames: readonly [scalar: string, vector: string];
  private scalar: GlUniform | undefined;
  private vector: GlUniform | undefined;

  protected upload(scalar: number, x: number, y: number, z: number) {
    this.uniforms.uniform1f(this.scalar, scalar);
    this.uniforms.uniform3f(this.vector, x, y, z);
  }

  protected override initializeUniformLocations() {
    [this.scalar, this.vector] = this.uniformNames.map((name) => this.findUniform(name));
    super.initializeUniformLocations();
  }
}

export class GlBrightnessProgram extends GlColorAdjustProgram {
  protected readonly switchName = 'BRIGHTNESS';
  private offset: GlUniform | undefined;

  override setData(brightness: number) {
    this.uniforms.uniform3f(this.offset, brightness, brightness, brightness);
  }

  protected override initializeUniformLocations() {
    this.offset = this.findUniform('br');
    super.initializeUniformLocations();
  }
}

export class GlContrastProgram extends GlScalingProgram {
  protected readonly switchName = 'CONTRAST';
  protected readonly uniformNames = ['ctr', 'middle'] as const;

  override setData(contrast: number) {
    this.upload(contrast, CONTRAST_MIDDLE, CONTRAST_MIDDLE, CONTRAST_MIDDLE);
  }
}

export class GlSaturationProgram extends GlScalingProgram {
  protected readonly switchName = 'SATURATION';
  protected readonly uniformNames = ['sat', 'yconv'] as const;

  override setData(saturation: number) {
    const grey = 1 - saturation;
    this.upload(saturation, LUMINANCE_WEIGHTS[0] * grey, LUMINANCE_WEIGHTS[1] * grey, LUMINANCE_WEIGHTS[2] * grey);
  }
}

const hueMatrix = new Float32Array(9);

export class GlHueProgram extends GlColorAdjustProgram {
  protected readonly switchName = 'HUE';
  private matrix: GlUniform | undefined;

  override setData(degrees: number) {
    this.uniforms.uniformMatrix3v(this.matrix, createHueTransform(FLASH_SPACE, degrees, 1, 1, hueMatrix));
  }

  protected override initializeUniformLocations() {
    this.matrix = this.findUniform('hue');
    super.initializeUniformLocations();
  }
}
