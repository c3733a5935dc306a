import type { LayoutDescription } from '../buffers/LayoutDescription';
import type { PrimitiveType } from '../enums';

/** Indices and vertices with the layout that describes them. A class of vertices tells its size as `BYTE_SIZE`. */
export class Mesh<Vertex extends object = object> {
  constructor(
    readonly primitiveType: PrimitiveType,
    /** Bytes for each index: one of 4 bytes takes two values of `indices`. */
    readonly indexSize: number,
    readonly layoutDescription: LayoutDescription,
    readonly indices: Uint16Array,
    readonly vertices: readonly Vertex[],
  ) {}

  static create<Vertex extends object>(
    primitiveType: PrimitiveType,
    indexSize: number,
    layoutDescription: LayoutDescription,
    indices: Uint16Array,
    vertices: readonly Vertex[],
  ) {
    return new Mesh(primitiveType, indexSize, layoutDescription, indices, vertices);
  }

  get vertexSize() {
    return this.layoutDescription.slots[0]!.stride;
  }

  get indicesCount() {
    return Math.floor(this.indices.byteLength / this.indexSize);
  }

  get verticesCount() {
    const recordSize = (this.vertices[0]?.constructor as { BYTE_SIZE?: number } | undefined)?.BYTE_SIZE ?? 0;
    return Math.floor((recordSize * this.vertices.length) / this.vertexSize) || this.vertices.length;
  }
}
