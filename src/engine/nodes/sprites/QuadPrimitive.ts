import { QuadIndicesGenerator } from '../../graphics/buffers/QuadIndices';
import { PrimitiveType } from '../../graphics/enums';
import { type ISize, Size } from '../../graphics/math/Size';
import { Vertex2D } from '../../graphics/meshes/Vertex2D';
import type { IndexedPrimitive } from './PrimitiveNode';

/** A rectangle from (0, 0). Its vertices run from the lower left corner, clockwise. */
export class QuadPrimitive implements IndexedPrimitive {
  readonly primitiveType = PrimitiveType.TriangleList;
  readonly indices = QuadIndicesGenerator.generate(new Uint16Array(6));
  readonly vertices = [new Vertex2D(), new Vertex2D(), new Vertex2D(), new Vertex2D()] as const;

  constructor(size: ISize = Size.EMPTY) {
    this.size = size;
  }

  get width() {
    return this.vertices[3].x;
  }

  set width(width: number) {
    this.vertices[2].x = width;
    this.vertices[3].x = width;
  }

  get height() {
    return this.vertices[3].y;
  }

  set height(height: number) {
    this.vertices[0].y = height;
    this.vertices[3].y = height;
  }

  get size(): ISize {
    return new Size(this.width, this.height);
  }

  set size({ width, height }: ISize) {
    this.width = width;
    this.height = height;
  }
}
