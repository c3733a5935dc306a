import { BufferUsage } from '../enums';
import { GraphicsResource } from '../GraphicsResource';
import type { IGraphicsDevice } from '../IGraphicsDevice';
import type { BufferView } from './BufferView';

export class QuadIndicesGenerator {
  /** Two triangles for each four vertices, as far as the array goes. */
  static generate(indices: Uint16Array) {
    for (let at = 0, vertex = 0; at + 5 < indices.length; at += 6, vertex += 4) {
      indices[at] = vertex;
      indices[at + 1] = vertex + 1;
      indices[at + 2] = vertex + 2;
      indices[at + 3] = vertex;
      indices[at + 4] = vertex + 2;
      indices[at + 5] = vertex + 3;
    }
    return indices;
  }
}

/** The index buffer that all quads share. */
export class QuadIndices extends GraphicsResource {
  static readonly MAX_QUADS = 10_922;

  readonly indices = QuadIndicesGenerator.generate(new Uint16Array(6 * QuadIndices.MAX_QUADS));
  readonly indexBuffer: BufferView;

  constructor(device: IGraphicsDevice) {
    super(device);
    this.indexBuffer = device.createIndexBuffer(2, this.indices.length, BufferUsage.Static, this.indices);
  }

  override onContextReady() {
    this.device.immediateContext.setData(this.indexBuffer.dataBuffer, this.indices.byteLength, this.indices);
  }

  protected override onDisposing(disposing: boolean) {
    this.indexBuffer.dispose();
    super.onDisposing(disposing);
  }
}
