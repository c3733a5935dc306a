import type { IconIndex } from '../../reels/data/cells';

/** A win that pays the same amount for each icon. */
export class IconsOnReelsWinInfo<Icon extends { readonly reel: number } = IconIndex> {
  constructor(
    readonly iconsOnReels: readonly Icon[],
    readonly iconWinAmount: number,
    /** As many as are paid, which need not be as many as are listed. */
    private readonly iconsCount: number,
  ) {}

  get totalWin() {
    return this.iconWinAmount * this.iconsCount;
  }
  getIconsOnReel(reel: number) {
    return this.iconsOnReels.filter((icon) => icon.reel === reel);
  }
}
