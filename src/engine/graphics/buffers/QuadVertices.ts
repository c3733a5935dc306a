import { BufferUsage } from '../enums';
import { GraphicsResource } from '../GraphicsResource';
import type { IGraphicsDevice } from '../IGraphicsDevice';
import type { BufferView } from './BufferView';

/** x, y, u, v of the four corners. */
const vertices = new Float32Array([0, 1, 0, 1, 0, 0, 0, 0, 1, 0, 1, 0, 1, 1, 1, 1]);

/** The unit square, which instanced draws place and stretch. */
export class QuadVertices extends GraphicsResource {
  readonly vertexBuffer: BufferView;

  constructor(device: IGraphicsDevice) {
    super(device);
    this.vertexBuffer = device.createVertexBuffer(16, 4, BufferUsage.Static, vertices);
  }

  override onContextReady() {
    this.device.immediateContext.setData(this.vertexBuffer.dataBuffer, vertices.byteLength, vertices);
  }

  protected override onDisposing(disposing: boolean) {
    this.vertexBuffer.dispose();
    super.onDisposing(disposing);
  }
}
