import { ValueRecord } from '#core/records/ValueRecord';
import type { LayoutDescription } from '../graphics/buffers/LayoutDescription';
import { PrimitiveType } from '../graphics/enums';
import { ColorTools } from '../graphics/math/ColorTools';
import { Vector2D } from '../graphics/math/Vector2D';

/** The geometry of a package's mesh as it is handed to the graphics device. Without a layout it stays empty. */
export class MeshBufferData {
  primitiveType = PrimitiveType.TriangleList;
  readonly indicesCount: number = 0;
  readonly verticesCount: number = 0;
  readonly vertexSize: number = 0;
  readonly indicesData: Uint8Array | undefined;
  readonly verticesData: Uint8Array | undefined;

  constructor(
    readonly layoutDescription?: LayoutDescription,
    indicesCount = 0,
    verticesCount = 0,
    /** This is counted in bytes. */
    readonly indexSize = Uint16Array.BYTES_PER_ELEMENT,
  ) {
    if (!layoutDescription) return;
    this.indicesCount = indicesCount;
    this.verticesCount = verticesCount;
    this.vertexSize = layoutDescription.slots[0]!.stride;
    this.indicesData = new Uint8Array(indicesCount * indexSize);
    this.verticesData = new Uint8Array(verticesCount * this.vertexSize);
  }
}

export class VertexPosition2DColorTexture extends ValueRecord {
  position = new Vector2D();
  textureCoordinate = new Vector2D();
  color = ColorTools.WHITE;
}
