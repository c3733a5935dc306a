import { DisposableExtension } from '../../resources/DisposableExtension';
import type { IGraphicsDevice } from '../IGraphicsDevice';
import { ProgramDefines } from '../programs/programDefines';
import { Gl } from '../webgl/Gl';
import { Texture } from './Texture';

/** Made by the device: `createTexture`, `createTextureFromSource`. */
export class Texture2D extends Texture {
  private separateAlpha: Texture2D | undefined = undefined;

  constructor(device: IGraphicsDevice) {
    super(device, Gl.TEXTURE_2D, Gl.TEXTURE_2D, 1);
  }

  /** For formats without alpha: a texture whose first channel is this one's alpha. A reference is held on it. */
  get alphaTexture() {
    return this.separateAlpha;
  }

  set alphaTexture(texture: Texture2D | undefined) {
    DisposableExtension.addReference(texture);
    DisposableExtension.release(this.separateAlpha);
    this.separateAlpha = texture;
  }

  override get programDefines() {
    return super.programDefines | (this.separateAlpha ? ProgramDefines.SEPARATE_ALPHA : 0);
  }

  protected override onDisposing(disposing: boolean) {
    this.alphaTexture = undefined;
    super.onDisposing(disposing);
  }
}
