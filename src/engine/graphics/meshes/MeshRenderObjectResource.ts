import type { MeshBufferData } from '../../package/geometryRecords';
import { BufferUsage } from '../enums';
import { GraphicsResource } from '../GraphicsResource';
import type { IGraphicsDevice } from '../IGraphicsDevice';
import { RenderObject } from './RenderObject';

/** A mesh and its render object, which it fills again after a lost context. */
export class MeshRenderObjectResource<Mesh extends MeshBufferData = MeshBufferData> extends GraphicsResource {
  readonly renderObject: RenderObject;

  constructor(
    device: IGraphicsDevice,
    readonly mesh: Mesh,
    indexUsage = BufferUsage.Static,
    vertexUsage = BufferUsage.Static,
  ) {
    super(device);
    this.renderObject = new RenderObject(device, mesh, indexUsage, vertexUsage);
    this.upload();
  }

  override onContextReady() {
    super.onContextReady();
    this.upload();
  }

  protected uploadVertices() {
    const { verticesCount, vertexSize, verticesData } = this.mesh;
    this.device.immediateContext.setData(
      this.renderObject.vertexBuffer.dataBuffer,
      verticesCount * vertexSize,
      verticesData,
    );
  }

  protected override onDisposing(disposing: boolean) {
    this.renderObject.dispose();
    super.onDisposing(disposing);
  }

  private upload() {
    const { indicesCount, indexSize, indicesData } = this.mesh;
    this.device.immediateContext.setData(
      this.renderObject.indexBuffer.dataBuffer,
      indicesCount * indexSize,
      indicesData,
    );
    this.uploadVertices();
  }
}
