import { type IPoint, Vector2D } from '../../graphics/math/Vector2D';
import type { AbstractNode } from '../../nodes/AbstractNode';
import type { IsoMap } from './IsoMap';
import type { TileIndex } from './tiles';

export enum IsoDirection {
  None,
  Up,
  Right,
  Down,
  Left,
}

const center = /* @__PURE__ */ new Vector2D();
const flat = /* @__PURE__ */ new Vector2D();

/** Something as large as a tile that moves over a map. It is on the tile under its middle. */
export class IsoMapObject {
  view: AbstractNode | undefined;
  speed = 1;
  direction = IsoDirection.None;
  /** The position of the object's corner. */
  readonly position2D = new Vector2D();

  static indexAt(position: IPoint, map: IsoMap, result?: TileIndex) {
    return map.indexAt(Vector2D.add(position, map.tileCenter, center), result);
  }

  static indexAtIso(isoPosition: IPoint, map: IsoMap, result?: TileIndex) {
    return IsoMapObject.indexAt(map.position2DAtIso(isoPosition, flat), map, result);
  }

  index(map: IsoMap, result?: TileIndex) {
    return IsoMapObject.indexAt(this.position2D, map, result);
  }
}
