import { Logger } from '#core/logging/Logger';
import { SurfaceFormat } from '../enums';
import { GraphicsResource } from '../GraphicsResource';
import type { IGraphicsDevice } from '../IGraphicsDevice';
import { MathHelper } from '../math/MathHelper';
import { PerformanceCollector } from '../PerformanceCollector';
import { ProgramDefines } from '../programs/programDefines';
import type { SamplerState } from '../states/states';
import { GlHelper } from '../webgl/GlHelper';
import { GlTextureHelper } from '../webgl/GlTextureHelper';
import { LevelDescription } from './LevelDescription';
import type { MipmapArray, TextureData } from './MipmapArray';
import { SurfaceFormatTools } from './SurfaceFormatTools';

const log = new Logger('Texture');

/**
 * A texture remembers what each level was last given as a whole and uploads that again after a lost context. What was
 * drawn into it or uploaded in parts is for its owner to bring back, at `deviceReady`.
 */
export abstract class Texture extends GraphicsResource {
  /** A name for debugging. */
  label = '';
  format = SurfaceFormat.Unknown;
  width = 0;
  height = 0;
  premultiplied = false;
  levelDescriptions: readonly LevelDescription[] = [];
  pixelFormat = 0;
  pixelType = 0;
  /** None while there is no context. */
  textureId: WebGLTexture | undefined = undefined;
  lastUnitUsed = 0;
  /** WebGL keeps filters and wrap modes in the texture, not in the unit. */
  appliedSampler: SamplerState | undefined = undefined;
  private contents: (TextureData | undefined)[][] = [];
  private hasGeneratedMips = false;
  private countedBytes = 0;

  protected constructor(
    device: IGraphicsDevice,
    readonly bindTarget: number,
    readonly firstImageTarget: number,
    private readonly faceCount: number,
  ) {
    super(device);
  }

  override get holdsGlObject() {
    return true;
  }

  get isPowerOfTwo() {
    return MathHelper.isPowerOfTwo(this.width) && MathHelper.isPowerOfTwo(this.height);
  }

  get isAlphaOnly() {
    return this.format === SurfaceFormat.Alpha8;
  }

  /** WebGL 1 samples between levels only when all of them are there and the sides are powers of two. */
  get hasMips() {
    const { length } = this.levelDescriptions;
    return length > 1 && Math.max(this.width, this.height) === 1 << (length - 1) && this.isPowerOfTwo;
  }

  /** What its largest level was last given as a whole. */
  get picture() {
    return this.contents[0]?.[0];
  }

  /** What a program must know to read this texture. */
  get programDefines(): number {
    return (
      ProgramDefines.TEXTURING |
      (this.premultiplied ? ProgramDefines.PREMULT_ALPHA : 0) |
      (this.isAlphaOnly ? ProgramDefines.ALPHA_TEXTURE : 0) |
      (this.hasMips ? ProgramDefines.MIPS : 0)
    );
  }

  /** Takes other contents, of any format and size; those who hold the texture go on using it. */
  load(format: SurfaceFormat, mipmapArray: MipmapArray, premultiplied = this.premultiplied) {
    this.pixelFormat = GlHelper.format2Gl(format);
    this.pixelType = GlHelper.pixelType2Gl(format);
    this.format = format;
    this.premultiplied = premultiplied;
    this.width = mipmapArray.descriptions[0]!.width;
    this.height = mipmapArray.descriptions[0]!.height;
    this.hasGeneratedMips = false;
    this.setLevels(mipmapArray.descriptions);
    this.contents = this.levelDescriptions.map((_, level) => [...(mipmapArray.data?.[level] ?? [])]);
    this.deleteGlObjects();
    if (this.device.hasContext) this.createGlObjects();
  }

  /** Called by the device context with each upload of a whole level. */
  rememberContents(data: TextureData, level: number, face: number) {
    (this.contents[level] ??= [])[face] = data;
  }

  /** Called by the device context; false for a texture of which WebGL 1 cannot make mips. */
  prepareGeneratedMips() {
    if (!this.isPowerOfTwo || SurfaceFormatTools.isCompressed(this.format)) return false;
    if (!this.hasMips) this.setLevels(LevelDescription.make(this.format, this.width, this.height));
    this.hasGeneratedMips = true;
    return true;
  }

  override onContextReady() {
    try {
      this.createGlObjects();
    } catch (error) {
      // One picture that the page refuses must not keep all the others from coming back after a lost context.
      log.warn('Could not upload a picture', error);
      this.contents = [];
      this.createGlObjects();
    }
  }

  override onContextLost() {
    this.deleteGlObjects();
  }

  protected createGlObjects() {
    const { immediateContext } = this.device;
    immediateContext.forgetBoundTextures();
    this.textureId = GlTextureHelper.createTexture(
      immediateContext.gl,
      this.bindTarget,
      this.firstImageTarget,
      this,
      this.levelDescriptions,
      this.faceCount,
      this.contents,
      this.device.deviceSpecific.info.capabilities,
    );
    this.appliedSampler = undefined;
    if (this.hasGeneratedMips) immediateContext.generateMips(this);
  }

  protected deleteGlObjects() {
    if (this.textureId) this.device.immediateContext.gl.deleteTexture(this.textureId);
    this.textureId = undefined;
  }

  protected override onDisposing(disposing: boolean) {
    super.onDisposing(disposing);
    this.deleteGlObjects();
    this.contents = [];
    PerformanceCollector.textureMemory -= this.countedBytes;
  }

  private setLevels(levels: readonly LevelDescription[]) {
    // WebGL 1 refuses smaller levels of a texture whose sides are no powers of two.
    this.levelDescriptions = this.isPowerOfTwo ? levels : levels.slice(0, 1);
    let bytes = 0;
    for (const { width, height } of this.levelDescriptions) {
      bytes += this.faceCount * SurfaceFormatTools.getSurfaceSize(this.format, width, height);
    }
    PerformanceCollector.textureMemory += bytes - this.countedBytes;
    this.countedBytes = bytes;
  }
}
