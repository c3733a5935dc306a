import * as kit from '../../kit';

export class Slot185FeatureActivationManager extends kit.PuzzleProgressFeatureActivationManager {
  /** The next bet from which the reels bring more drops. */
  override getNextCollectibleLevelBetId() {
    const { moreCollectibleBetId, maxCollectibleBetId } = this.betIds;
    const isBelow = (betId: number) => this.bets.featureValue < this.bets.getBetValue(betId);
    return [moreCollectibleBetId, maxCollectibleBetId].find(isBelow) ?? -1;
  }
}

export class Slot185FeatureActivationFactory extends kit.PuzzleProgressFeatureActivationFactory {
  override create() {
    return new Slot185FeatureActivationManager(this.bets, this.betIds);
  }
}
