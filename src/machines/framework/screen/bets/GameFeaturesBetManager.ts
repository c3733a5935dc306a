import { type GameFeatureModel, GameFeatureType } from '../../core/answers/StartGameResponse';
import { GameFeatureManager } from './GameFeatureManager';

/** Plays every offered feature of the type `Bet`. */
export class GameFeaturesBetManager extends GameFeatureManager {
  constructor(lineStep = 1) {
    super(lineStep);
  }

  addGameFeatures(feature: GameFeatureModel) {
    if (feature.type === GameFeatureType.Bet) this.availableBets.push(feature);
  }
}
