import type { PrimitiveType } from '../../graphics/enums';
import type { Vertex2D } from '../../graphics/meshes/Vertex2D';
import type { RenderContext } from '../../graphics/RenderContext';
import { AbstractNode } from '../AbstractNode';

export interface IndexedPrimitive {
  readonly primitiveType: PrimitiveType;
  readonly indices: Uint16Array;
  readonly vertices: readonly Vertex2D[];
}

/** Draws a shape without a texture, in the colours of its vertices and its own. */
export class PrimitiveNode extends AbstractNode {
  primitive: IndexedPrimitive | undefined;

  override draw({ meshBatch }: RenderContext) {
    if (!this.primitive) return;
    const { primitiveType, indices, vertices } = this.primitive;
    const { position, origin, transform } = this.transformModel.worldTransform;
    meshBatch.begin(primitiveType, undefined, indices.length, vertices.length);
    meshBatch.add(indices, vertices, position, origin, transform, this.transformModel.worldColor);
  }
}
