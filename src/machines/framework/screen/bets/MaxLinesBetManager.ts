import { GameFeaturesBetManager } from './GameFeaturesBetManager';

/** Always plays all lines: with its minimum at the maximum, every line count that is set becomes the maximum. */
export class MaxLinesBetManager extends GameFeaturesBetManager {
  override get minLinesCount() {
    return this.maxLinesCount;
  }

  override fixFeature() {
    this.decreaseFeatureIndex();
  }
}
