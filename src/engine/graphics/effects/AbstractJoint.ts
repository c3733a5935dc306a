import { TextureFunction } from '../enums';
import type { IDeviceContext } from '../IDeviceContext';
import { ColorF } from '../math/ColorF';
import { CONTRAST_MIDDLE, createHueTransform, FLASH_SPACE, prependSaturation } from '../math/colorTransforms';
import { COLOR_OFFSET, DefaultDefines, ProgramType } from '../programs/programDefines';
import type { DefaultProgramEffect } from './DefaultProgramEffect';
import { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';
import type { Mask } from './Mask';
import type { MultiMask } from './MultiMask';
import type { MultiTexture } from './MultiTexture';

/** Several kinds of effect in one program. Only what differs from its neutral value is switched on in the shader. */
export abstract class AbstractJoint<Masking extends Mask | MultiMask> extends Effect {
  protected static readonly SHARED_INTERFACES =
    effectKinds.brightnessInterface |
    effectKinds.contrastInterface |
    effectKinds.saturationInterface |
    effectKinds.hueInterface |
    effectKinds.vertexColorInterface |
    effectKinds.colorOffsetInterface |
    effectKinds.yuvInterface |
    effectKinds.supplementedAlphaMergeInterface;

  brightnessFactor = 0;
  contrastScale = 1;
  saturationScale = 1;
  hueAngle = 0;
  textureFunction = TextureFunction.Modulate;
  /** How the texture becomes a colour, for video frames: one of the YUV, external and supplemented-alpha effects. */
  conversion: DefaultProgramEffect | undefined;
  abstract readonly mask: Masking;
  /** For a kind of joint that has further textures. */
  readonly multiTexture: MultiTexture | undefined;
  private readonly parameters = { colorMatrix: new Float32Array(9), colorMatrixOffset: 0, color: new ColorF() };

  get maskFlags() {
    return this.mask.maskFlags;
  }

  set maskFlags(flags: number) {
    this.mask.maskFlags = flags;
  }

  /** The colour offset. */
  get color(): Readonly<ColorF> {
    return this.parameters.color;
  }

  override get isPlain() {
    return !this.colorDefines && !this.maskFlags && !this.conversion && !this.multiTexture?.hasLayers;
  }

  setColor(color: Readonly<ColorF>) {
    this.parameters.color.copyFrom(color);
  }

  begin(context: IDeviceContext, defines = 0, userDefines = 0) {
    const { mask, conversion, colorDefines } = this;
    const maskDefines = mask.prepare(context);
    const textureDefines = (conversion?.prepare(context) ?? 0) | (this.multiTexture?.prepare(context) ?? 0);
    if (colorDefines & DefaultDefines.COLOR_ADJUST) this.calculateColorMatrix();
    const allDefines = colorDefines | maskDefines | textureDefines | userDefines;
    const program = this.beginProgram(context, ProgramType.DEFAULT, defines, allDefines, this.parameters);
    if (program && maskDefines) context.setData(program, mask.data);
    if (program && conversion?.data !== undefined) context.setData(program, conversion.data);
    return program;
  }

  equals(other: Effect): boolean {
    return (
      other instanceof AbstractJoint &&
      other.intType === this.intType &&
      other.brightnessFactor === this.brightnessFactor &&
      other.contrastScale === this.contrastScale &&
      other.saturationScale === this.saturationScale &&
      other.hueAngle === this.hueAngle &&
      other.textureFunction === this.textureFunction &&
      other.color.equals(this.color) &&
      other.conversion === this.conversion &&
      this.mask.equals(other.mask as Masking) &&
      (!this.multiTexture || this.multiTexture.equals(other.multiTexture!))
    );
  }

  /** Modulating needs no define: the program does it unless it is told otherwise. */
  private get colorDefines() {
    const { r, g, b } = this.parameters.color;
    const isAdjusted =
      this.brightnessFactor !== 0 || this.contrastScale !== 1 || this.saturationScale !== 1 || this.hueAngle !== 0;
    return (
      (isAdjusted ? DefaultDefines.COLOR_ADJUST : 0) |
      (r || g || b ? COLOR_OFFSET : 0) |
      (this.textureFunction === TextureFunction.Add ? DefaultDefines.ADD : 0)
    );
  }

  private calculateColorMatrix() {
    const { parameters, contrastScale } = this;
    prependSaturation(
      createHueTransform(FLASH_SPACE, this.hueAngle, 1, contrastScale, parameters.colorMatrix),
      this.saturationScale,
    );
    parameters.colorMatrixOffset = CONTRAST_MIDDLE * (1 - contrastScale) + this.brightnessFactor;
  }
}
