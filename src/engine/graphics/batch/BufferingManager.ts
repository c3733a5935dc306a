import { Disposable } from '../../resources/Disposable';
import { BufferType, type BufferUsage } from '../enums';
import type { IGraphicsDevice } from '../IGraphicsDevice';
import { ChainedBufferView } from './ChainedBufferView';

/** Makes the buffer views through which batches stream, and closes each frame for them. */
export class BufferingManager extends Disposable {
  private readonly views: ChainedBufferView[] = [];

  constructor(
    private readonly graphicsDevice: IGraphicsDevice,
    private readonly buffering: number,
  ) {
    super();
  }

  createVertexBuffer(vertexSize: number, count: number, usage: BufferUsage) {
    return this.createView(BufferType.Vertex, vertexSize, count, usage);
  }

  createIndexBuffer(indexSize: number, count: number, usage: BufferUsage) {
    return this.createView(BufferType.Index, indexSize, count, usage);
  }

  endFrame() {
    for (let index = 0; index < this.views.length; index++) this.views[index]!.endFrame(this.buffering);
  }

  protected override onDisposing() {
    for (const view of this.views) view.dispose();
  }

  private createView(type: BufferType, elementSize: number, count: number, usage: BufferUsage) {
    const view = new ChainedBufferView(this.graphicsDevice, type, elementSize, count, usage);
    this.views.push(view);
    return view;
  }
}
