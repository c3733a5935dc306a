import type { IconPosition } from '../../reels/icons/iconRecords';

const offTheReels = 3000;

/** Moves one drawn icon away while others animate over its cells. */
export class DrawableIconHider {
  private readonly kept: IconPosition;

  constructor(
    private readonly drawableIcons: IconPosition[],
    private readonly iconIndex: number,
    private readonly iconIndexes: readonly number[],
  ) {
    this.kept = drawableIcons[iconIndex]!.clone();
  }

  updateIcon(positions: readonly number[]) {
    if (!positions.some((position) => this.iconIndexes.includes(position))) return;
    const hidden = this.kept.clone();
    hidden.position.y = offTheReels;
    this.drawableIcons[this.iconIndex] = hidden;
  }

  resetIcon() {
    this.drawableIcons[this.iconIndex] = this.kept;
  }
}
