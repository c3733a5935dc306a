import * as kit from '../../kit';

/** An icon that takes the place of the one in its cell. */
export interface ReplaceableIcon {
  readonly icon: kit.IconIndex;
  readonly position: number;
}

export class ReplaceableIconFactory {
  constructor(private readonly reelCount: number) {}

  create(reel: number, line: number, iconId: number): ReplaceableIcon {
    return { icon: new kit.IconIndex(reel, line, iconId), position: line * this.reelCount + reel };
  }
}
