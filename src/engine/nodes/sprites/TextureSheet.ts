import { Rectangle } from '../../graphics/math/Rectangle';
import { Vector2D } from '../../graphics/math/Vector2D';
import type { Texture2D } from '../../graphics/textures/Texture2D';
import { DisposableExtension } from '../../resources/DisposableExtension';
import { DisposableResource } from '../../resources/DisposableResource';
import { SpriteFrame } from './SpriteFrame';

/** The frames of a sprite and the texture that they lie in. */
export class TextureSheet extends DisposableResource {
  readonly frameCount: number;
  readonly inverseFrameCount: number;

  constructor(
    readonly texture: Texture2D,
    readonly frameArray: readonly SpriteFrame[],
  ) {
    super();
    DisposableExtension.addReference(texture);
    this.frameCount = frameArray.length;
    this.inverseFrameCount = frameArray.length > 0 ? 1 / frameArray.length : 0;
  }

  /** A sheet whose one frame is the whole texture. */
  static override create(texture: Texture2D): TextureSheet;
  static override create<T extends DisposableResource>(type: new () => T): T;

  static override create(texture: Texture2D | (new () => DisposableResource)) {
    if (typeof texture === 'function') return super.create(texture);
    const whole = Rectangle.fromSize(texture);
    return new TextureSheet(texture, [new SpriteFrame(whole, Vector2D.ZERO, whole, 1 / whole.width, 1 / whole.height)]);
  }

  protected override onDisposing(disposing: boolean) {
    DisposableExtension.release(this.texture);
    super.onDisposing(disposing);
  }
}
