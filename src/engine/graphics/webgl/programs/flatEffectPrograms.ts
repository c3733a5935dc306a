import type {
  BlurParameters,
  LightMapParameters,
  OcclusionParameters,
  SdfLayerParameters,
  SdfParameters,
} from '../../programs/programData';
import { BlurDefines, LightMapDefines, ProgramDefines, SdfDefines } from '../../programs/programDefines';
import type { GlUniform } from '../GlUniformState';
import { GlNamedUniformsProgram } from './GlNamedUniformsProgram';

const blurUniforms = ['v_size', 'alphaMultiplier', 'incolor'] as const;

export class GlBlurProgram extends GlNamedUniformsProgram<(typeof blurUniforms)[number]> {
  protected readonly switches = BlurDefines;
  protected readonly uniformNames = blurUniforms;

  get fragmentProgramName() {
    return 'BlurGlsl';
  }

  override setData({ blurSize, alphaMultiplier, color }: BlurParameters) {
    const { uniforms, locations } = this;
    uniforms.uniform2f(locations.v_size, blurSize);
    uniforms.uniform1f(locations.alphaMultiplier, alphaMultiplier);
    uniforms.uniform3f(locations.incolor, color.r, color.g, color.b);
  }
}

export class GlSdfProgram extends GlNamedUniformsProgram<'underLayerOffset'> {
  protected readonly switches = SdfDefines;
  protected readonly uniformNames = ['underLayerOffset'] as const;
  /** Colour, contrast, dilation and dissolve amount of each layer. */
  private layers: (GlUniform | undefined)[][] = [];

  get fragmentProgramName() {
    return 'SdfGlsl';
  }

  /** Coverage scales all four channels, whatever the field's texture is. */
  override get isPremultiplied() {
    return true;
  }

  override setData({ face, outline, underLayer, underLayerOffset: { x, y } }: SdfParameters) {
    this.setLayer(0, face);
    this.setLayer(1, outline);
    this.setLayer(2, underLayer);
    offset.x = x;
    offset.y = this.defines & ProgramDefines.RENDERTARGET ? -y : y;
    this.uniforms.uniform2f(this.locations.underLayerOffset, offset);
  }

  protected override initializeUniformLocations() {
    this.layers = ['face', 'outline', 'underLayer'].map((layer) =>
      ['Color', 'Contrast', 'Dilate', 'Dissolve'].map((value) => this.findUniform(layer + value)),
    );
    super.initializeUniformLocations();
  }

  private setLayer(index: number, { color, contrast, dilate, dissolve }: SdfLayerParameters) {
    const { uniforms } = this;
    const locations = this.layers[index]!;
    uniforms.uniform4f(locations[0], color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    uniforms.uniform1f(locations[1], contrast);
    uniforms.uniform1f(locations[2], dilate);
    uniforms.uniform1f(locations[3], dissolve);
  }
}

const offset = { x: 0, y: 0 };

const lightMapUniforms = ['diffuseColor', 'ambientColor', 'center', 'spotSize', 'rayStep'] as const;

export class GlLightMapProgram extends GlNamedUniformsProgram<(typeof lightMapUniforms)[number]> {
  protected readonly switches = LightMapDefines;
  protected readonly uniformNames = lightMapUniforms;

  get fragmentProgramName() {
    return 'LightMapGlsl';
  }

  override setData({ diffuseColor, ambientColor, center, spotSize, rayStep }: LightMapParameters) {
    const { uniforms, locations } = this;
    uniforms.uniformColor(locations.diffuseColor, diffuseColor);
    uniforms.uniformColor(locations.ambientColor, ambientColor);
    uniforms.uniform2f(locations.center, center);
    uniforms.uniform2f(locations.spotSize, spotSize);
    uniforms.uniform1f(locations.rayStep, rayStep);
  }
}

export class GlOcclusionProgram extends GlNamedUniformsProgram<'center' | 'edge'> {
  protected readonly switches = {};
  protected readonly uniformNames = ['center', 'edge'] as const;

  get fragmentProgramName() {
    return 'OcclusionGlsl';
  }

  override setData({ center, edge }: OcclusionParameters) {
    this.uniforms.uniform2f(this.locations.center, center);
    this.uniforms.uniform1f(this.locations.edge, edge);
  }
}
