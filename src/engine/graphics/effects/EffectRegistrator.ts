import { Type2Bit } from '../Type2Bit';
import { Type2Int } from '../Type2Int';

/** Gives each kind of effect a bit, its interface, and an id. A joint effect has the bits of several kinds. */
export class EffectRegistrator {
  static readonly defaultEffectRegistrator = new EffectRegistrator();

  private readonly bits = new Type2Bit();
  private readonly ids = new Type2Int();
  readonly nullInterface = this.bits.registerType('NullEffect');
  readonly nullIntType = this.ids.registerType('NullEffect');
  readonly vertexColorInterface = this.bits.registerType('VertexColor');
  readonly vertexColorIntType = this.ids.registerType('VertexColor');
  readonly brightnessInterface = this.bits.registerType('Brightness');
  readonly brightnessIntType = this.ids.registerType('Brightness');
  readonly contrastInterface = this.bits.registerType('Contrast');
  readonly contrastIntType = this.ids.registerType('Contrast');
  readonly saturationInterface = this.bits.registerType('Saturation');
  readonly saturationIntType = this.ids.registerType('Saturation');
  readonly hueInterface = this.bits.registerType('Hue');
  readonly hueIntType = this.ids.registerType('Hue');
  readonly colorOffsetInterface = this.bits.registerType('ColorOffset');
  readonly colorOffsetIntType = this.ids.registerType('ColorOffset');
  readonly maskInterface = this.bits.registerType('Mask');
  readonly maskIntType = this.ids.registerType('Mask');
  readonly yuvInterface = this.bits.registerType('YuvConversion');
  readonly yuvIntType = this.ids.registerType('YuvConversion');
  readonly multitextureInterface = this.bits.registerType('MultiTexture');
  readonly multitextureIntType = this.ids.registerType('MultiTexture');
  readonly blurInterface = this.bits.registerType('Blur');
  readonly blurIntType = this.ids.registerType('Blur');
  readonly multiMaskInterface = this.bits.registerType('MultiMask');
  readonly multiMaskIntType = this.ids.registerType('MultiMask');
  readonly displacementInterface = this.bits.registerType('Displacement');
  readonly displacementIntType = this.ids.registerType('Displacement');
  readonly externalTextureInterface = this.bits.registerType('ExternalTexture');
  readonly externalTextureIntType = this.ids.registerType('ExternalTexture');
  readonly yuv420BiPlanarInterface = this.bits.registerType('Yuv420BiPlanar');
  readonly yuv420BiPlanarIntType = this.ids.registerType('Yuv420BiPlanar');
  readonly sdfInterface = this.bits.registerType('SignedDistanceField');
  readonly sdfIntType = this.ids.registerType('SignedDistanceField');
  readonly supplementedAlphaMergeInterface = this.bits.registerType('SupplementedAlphaMerge');
  readonly supplementedAlphaMergeIntType = this.ids.registerType('SupplementedAlphaMerge');
  readonly multiLightInterface = this.bits.registerType('MultiLight');
  readonly multiLightIntType = this.ids.registerType('MultiLight');
  readonly edgeMaskInterface = this.bits.registerType('EdgeMask');
  readonly edgeMaskIntType = this.ids.registerType('EdgeMask');
  readonly occlusionInterface = this.bits.registerType('OcclusionEffect');
  readonly occlusionIntType = this.ids.registerType('OcclusionEffect');
  readonly jointIntType = this.ids.registerType('Joint');
  readonly joint2IntType = this.ids.registerType('Joint2');
}

export const effectKinds = EffectRegistrator.defaultEffectRegistrator;
