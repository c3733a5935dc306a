import type { UiController } from '#app/ui/controllers/UiController';
import { service } from '#core/di/service';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SlotBoardGameFeatureReadyController } from '../common/barGames/SlotBoardGameFeatureReadyController';
import { sidePanelFactory } from '../common/sidePanel/sidePanelFactory';

export class CartavelStrikeGate extends SlotBoardGameFeatureReadyController {
  constructor() {
    super({ all: [FeatureType.CartavelStrike] }, RemoteAssetsType.CartavelStrike);
  }
}

export class CartavelStrikePanelFactory extends sidePanelFactory(
  CartavelStrikeGate,
  async () => (await import('./panel/CartavelStrikeProgressPanelController')).CartavelStrikeProgressPanelController,
) {}

/** The pages that sell boosters. Each call resolves when the page has closed. */
export interface ICartavelStrikeShop {
  offerDoubleBombsAsync(owner: UiController): Promise<void>;
  offerExtraBombsAsync(owner: UiController): Promise<void>;
}
// Unprovided: the board of Cartavel Strike and its shop are still to come.
export const ICartavelStrikeShop = service<ICartavelStrikeShop>('ICartavelStrikeShop');

/** The game's screen has closed. */
export class CartavelStrikeSubStageCompletedEvent {}

export class UserBoughtBoostersEvent {
  constructor(readonly doubleBombs = 0) {}
}
/** Double bombs are running now. */
export class UserHasUsedBoosterEvent {
  constructor(readonly totalBombs: number) {}
}
/** The player has won or bought bombs. */
export class AmountOfBombsUpdatedEvent {
  regularBombs = 0;
  purchasedBombs = 0;
  bombCapacity = 0;
  regularBombsAdded = 0;
  purchasedBombsAdded = 0;
}
