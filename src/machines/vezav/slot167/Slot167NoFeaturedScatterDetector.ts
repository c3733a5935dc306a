import type * as kit from '../../kit';

export class Slot167NoFeaturedScatterDetector implements kit.IActivityDetector {
  constructor(private readonly featuredScatterIds: readonly number[]) {}

  isActive(viewReels: kit.ReelIcons = []) {
    return !viewReels.flat().some((icon) => this.featuredScatterIds.includes(icon));
  }
}
