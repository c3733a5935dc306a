import { ArgumentOutOfRangeException } from '#core/errors';
import type { ISize } from '../../graphics/math/Size';
import { type IPoint, Vector2D } from '../../graphics/math/Vector2D';
import { TileData, TileIndex } from './tiles';

/**
 * A grid of tiles. 2-D positions lie in the grid as seen from above; isometric ones are those of the picture, in which
 * a tile is a diamond twice as wide as high.
 */
export class IsoMap {
  /** The offset from the corner of a tile to its middle. */
  readonly tileCenter: Readonly<Vector2D>;
  private readonly tiles: TileData[];

  /** All tiles are empty at first. */
  constructor(
    readonly columns: number,
    readonly rows: number,
    readonly tileSize: ISize,
  ) {
    this.tileCenter = new Vector2D(tileSize.width / 2, tileSize.height / 2);
    this.tiles = Array.from({ length: columns * rows }, () => TileData.createEmpty());
  }

  contains({ column, row }: Readonly<TileIndex>) {
    return column >= 0 && column < this.columns && row >= 0 && row < this.rows;
  }

  /** Returns the tile's data itself, which may be changed in place. */
  getData(index: Readonly<TileIndex>): TileData {
    if (!this.contains(index)) throw new ArgumentOutOfRangeException(`there is no tile ${index.column}, ${index.row}`);
    return this.tiles[index.row * this.columns + index.column]!;
  }

  /** Returns the tile at a position, or the invalid index outside the map. */
  indexAt(position: IPoint, result = new TileIndex()): TileIndex {
    result.column = Math.floor(position.x / this.tileSize.width);
    result.row = Math.floor(position.y / this.tileSize.height);
    return this.contains(result) ? result : result.copyFrom(TileIndex.INVALID);
  }

  position2DAtIso({ x, y }: IPoint, result = new Vector2D()): Vector2D {
    return result.set(y + x / 2, y - x / 2);
  }
}
