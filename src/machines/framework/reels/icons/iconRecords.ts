import { ValueRecord } from '#core/records/ValueRecord';
import { Vector2D } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';

/** An icon where it is drawn. The draw-order comparers get these. */
export class IconPosition extends ValueRecord {
  id = 0;
  position = new Vector2D();
  icon: AbstractNode | undefined = undefined;
}
