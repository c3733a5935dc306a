import type { BufferType, BufferUsage } from '../enums';
import { GraphicsResource } from '../GraphicsResource';
import type { IGraphicsDevice } from '../IGraphicsDevice';
import { GlHelper } from './GlHelper';

/** After a lost context it comes back with its size in bytes, but empty: its owner uploads the contents again. */
export class GlDataBuffer extends GraphicsResource {
  readonly usage: number;
  readonly bufferTarget: number;
  bufferId: WebGLBuffer | undefined = undefined;

  constructor(
    device: IGraphicsDevice,
    readonly size: number,
    readonly bufferType: BufferType,
    usage: BufferUsage,
    initialData?: ArrayBufferView,
  ) {
    super(device);
    this.usage = GlHelper.bufferUsage2Gl(usage);
    this.bufferTarget = GlHelper.bufferType2Gl(bufferType);
    if (device.hasContext) this.init(initialData);
  }

  override get holdsGlObject() {
    return true;
  }

  init(data?: ArrayBufferView) {
    const { immediateContext } = this.device;
    this.bufferId = immediateContext.gl.createBuffer() ?? undefined;
    immediateContext.setData(this, this.size, undefined);
    if (data) immediateContext.setData(this, Math.min(this.size, data.byteLength), data);
  }

  deInit() {
    if (this.bufferId) this.device.immediateContext.gl.deleteBuffer(this.bufferId);
    this.bufferId = undefined;
  }

  override onContextReady() {
    this.init();
  }

  override onContextLost() {
    this.deInit();
  }

  protected override onDisposing(disposing: boolean) {
    if (disposing) this.deInit();
    super.onDisposing(disposing);
  }
}
