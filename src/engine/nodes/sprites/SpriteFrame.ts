import { Quad } from '../../graphics/batch/Quad';
import type { IRectangle } from '../../graphics/math/RectangleBase';
import type { ISize } from '../../graphics/math/Size';
import type { IPoint } from '../../graphics/math/Vector2D';

/** One picture of a sheet. Its clear edges may have been trimmed: `offset` puts what is left back into its size. */
export class SpriteFrame {
  readonly width: number;
  readonly height: number;
  readonly inverseWidth: number;
  readonly inverseHeight: number;
  readonly sourceX: number;
  readonly sourceY: number;
  readonly sourceWidth: number;
  readonly sourceHeight: number;
  readonly renderQuad = new Quad();

  constructor(
    source: IRectangle,
    offset: IPoint,
    size: ISize,
    inverseTextureWidth: number,
    inverseTextureHeight: number,
  ) {
    this.width = size.width;
    this.height = size.height;
    this.inverseWidth = 1 / size.width;
    this.inverseHeight = 1 / size.height;
    this.sourceX = source.x;
    this.sourceY = source.y;
    this.sourceWidth = source.width;
    this.sourceHeight = source.height;
    const quad = this.renderQuad;
    quad.x1 = offset.x;
    quad.y1 = offset.y;
    quad.x2 = offset.x + source.width;
    quad.y2 = offset.y + source.height;
    quad.u1 = source.x * inverseTextureWidth;
    quad.v1 = source.y * inverseTextureHeight;
    quad.u2 = (source.x + source.width) * inverseTextureWidth;
    quad.v2 = (source.y + source.height) * inverseTextureHeight;
  }
}

/** A frame whose corners keep their size when it is stretched. */
export class NinePatchFrame extends SpriteFrame {
  /** `ninePatch` is the centre that stretches, in the frame's own pixels. */
  constructor(
    source: IRectangle,
    offset: IPoint,
    size: ISize,
    inverseTextureWidth: number,
    inverseTextureHeight: number,
    readonly ninePatch: IRectangle,
  ) {
    super(source, offset, size, inverseTextureWidth, inverseTextureHeight);
  }
}
