import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';

// The game of the pet's cave.

export enum PrizePickerGetSource {
  Other,
}

/** What the player has in one promotion. */
export interface PrizeGameState {
  readonly isPrizeNookActive: boolean;
  /** The balls, each of which opens a box. */
  readonly balance: number;
  /** The grand prize. */
  readonly lastReward: SkuRewards;
  readonly endDate?: Date;
}
export class PrizeNookParams {
  constructor(
    public prizeGameState: PrizeGameState,
    public boxPositionClicked = 0,
  ) {}
}
export { PrizeNookParams as PetPrizeNookParams };

export interface IPrizeGameStateManager {
  readonly isPetAndPrizeFeatureReady: boolean;
  /** The opening popup is due when the player opens the pet's page from the lobby. */
  readonly openPetPopupInMainPage: boolean;
  /** The same, from the toaster. */
  readonly openPetPopupFromClickOnPetToaster: boolean;
  getStateAsync(promotion: string, source: PrizePickerGetSource, token?: CancellationToken): Promise<PrizeGameState>;
  updatePromotionsScheduleStatus(promotions: readonly string[]): Promise<unknown>;
}
// Unprovided: the pet's cave is still to come.
export const IPrizeGameStateManager = service<IPrizeGameStateManager>('IPrizeGameStateManager');

export interface IPrizeGameLauncher {
  showCorgiOpeningPopup(): Promise<unknown>;
  /** Opens the cave. It never fails. */
  tryOpenCorgiCaveAsync(): Promise<unknown>;
}
// Unprovided: the pet's cave is still to come.
export const IPrizeGameLauncher = service<IPrizeGameLauncher>('IPrizeGameLauncher');
