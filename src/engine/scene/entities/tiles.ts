import { ValueRecord } from '#core/records/ValueRecord';
import type { ContainerNode } from '../../nodes/ContainerNode';

export class TileIndex extends ValueRecord {
  static readonly ZERO: Readonly<TileIndex> = new TileIndex();
  static readonly INVALID: Readonly<TileIndex> = new TileIndex(-1, -1);
  /** A scratch value for a result that is read at once. */
  static readonly CALCULATION_1 = new TileIndex();

  constructor(
    public column = 0,
    public row = 0,
  ) {
    super();
  }
}

export enum TileFlags {
  None = 0,
  /** Nothing can walk over it. */
  PassLess = 1,
}

export class TileData extends ValueRecord {
  height = 0;
  flags: number = TileFlags.None;
  view: ContainerNode | undefined = undefined;

  static createEmpty() {
    const tile = new TileData();
    tile.flags = TileFlags.PassLess;
    return tile;
  }

  static passLess(tile: TileData) {
    return (tile.flags & TileFlags.PassLess) !== 0;
  }

  static setPassLess(tile: TileData, isPassLess: boolean) {
    tile.flags = isPassLess ? tile.flags | TileFlags.PassLess : tile.flags & ~TileFlags.PassLess;
  }
}
