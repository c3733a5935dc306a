import type { IActivityDetector } from '../../framework/components/detectors/activityDetectors';
import type { ReelIcons } from '../../framework/core/answers/iconMatrices';

export class Slot167NoFeaturedScatterDetector implements IActivityDetector {
  constructor(private readonly featuredScatterIds: readonly number[]) {}

  isActive(viewReels: ReelIcons = []) {
    return !viewReels.flat().some((icon) => this.featuredScatterIds.includes(icon));
  }
}
