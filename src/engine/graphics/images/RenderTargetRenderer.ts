import { Signal } from '#core/signals/Signal';
import { Disposable } from '../../resources/Disposable';
import { DisposableExtension } from '../../resources/DisposableExtension';
import { SurfaceFormat } from '../enums';
import { MathHelper } from '../math/MathHelper';
import type { IRectangle } from '../math/RectangleBase';
import { Size } from '../math/Size';
import type { RenderContext } from '../RenderContext';
import type { RenderSupport } from '../RenderSupport';
import { ProjectionState } from '../states/ProjectionState';
import type { RenderTarget } from '../textures/RenderTarget';
import type { Texture2D } from '../textures/Texture2D';

export enum RenderTargetMode {
  Always,
  /** Only while `dirty` is set. */
  WhenDirty,
}

const transparent = 0;

/** Draws into a texture of its own, with no scissor or view port of the scene. */
export class RenderTargetRenderer extends Disposable {
  /** With each new texture, before anything is drawn into it. */
  readonly textureReady = new Signal<[texture: Texture2D]>();
  /** The texture has this size in pixels. */
  readonly size = new Size();
  premultiplied = true;
  depthStencilFormat = SurfaceFormat.Unknown;
  mode = RenderTargetMode.Always;
  dirty = true;
  private target: RenderTarget | undefined;
  private projection: ProjectionState | undefined;

  constructor(private readonly renderSupport: RenderSupport) {
    super();
  }

  get isDue() {
    return !this.size.isEmpty && (this.dirty || this.mode === RenderTargetMode.Always);
  }

  /** Until `end`, this part of the scene is drawn into the texture. */
  begin(context: RenderContext, area: IRectangle) {
    this.dirty = false;
    if (!this.projection?.description.planes.equals(area)) this.projection = ProjectionState.orthogonal(area);
    context.batchStateManager.pushRenderTarget(this.fittingTarget(), this.projection, transparent);
  }

  end(context: RenderContext) {
    context.batchStateManager.pop();
  }

  protected override onDisposing() {
    this.textureReady.clear();
    DisposableExtension.release(this.target);
  }

  private fittingTarget() {
    const device = this.renderSupport.graphicsDevice;
    const longest = device.info.maxTextureSize || 4096;
    const width = MathHelper.clamp(Math.ceil(this.size.width), 1, longest);
    const height = MathHelper.clamp(Math.ceil(this.size.height), 1, longest);
    if (this.target?.width === width && this.target.height === height) return this.target;
    DisposableExtension.release(this.target);
    const { premultiplied, depthStencilFormat } = this;
    this.target = device.createRenderTarget(width, height, { premultiplied, depthStencilFormat });
    DisposableExtension.addReference(this.target);
    this.textureReady.emit(this.target);
    return this.target;
  }
}
