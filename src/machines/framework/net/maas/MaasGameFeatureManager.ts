import { GameFeatureModel, type StartGameResponse } from '../../core/answers/StartGameResponse';
import { MaxLinesBetManager } from '../../screen/bets/MaxLinesBetManager';

/** A server-configured machine plays all lines, and its bets are totals. */
export class MaasGameFeatureManager extends MaxLinesBetManager {
  override postConstruction(response: StartGameResponse) {
    super.postConstruction(response);
    this.personalMinBet = this.minFeature;
  }
  override addGameFeatures(feature: GameFeatureModel) {
    super.addGameFeatures(Object.assign(new GameFeatureModel(), feature, { value: feature.value * this.maxLines }));
  }
  override hasAbsoluteMinimumBet(value: number) {
    return super.hasAbsoluteMinimumBet(value * this.maxLines);
  }
  override addAbsoluteMinimumBet(id: number, value: number) {
    super.addAbsoluteMinimumBet(id, value * this.maxLines);
  }
  override removeAbsoluteMinimumBet(value: number) {
    super.removeAbsoluteMinimumBet(value * this.maxLines);
  }

  protected override totalOf(betValue: number) {
    return betValue;
  }
}
