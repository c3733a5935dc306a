import { Description } from '../Description';
import { VertexFormat, VertexUsage } from '../enums';

/** `offset` counts bytes from the start of the vertex. */
export class VertexElement extends Description {
  constructor(
    public offset = 0,
    public format = VertexFormat.Vector2D,
    public usage = VertexUsage.Position,
  ) {
    super();
  }
}
