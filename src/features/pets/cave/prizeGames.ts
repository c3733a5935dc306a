import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import type { ShowTurn } from '../../common/turns/UnseenTurn';
import type { PrizeGamePickDto } from './PrizeGameApi';

// The game of the pet's cave.

export enum PrizePickerGetSource {
  Other,
}

/** What the player has in one promotion. */
export class PrizeGameState {
  isPrizeNookActive = false;
  /** The balls, each of which opens a box. */
  balance = 0;
  /** The grand prize. */
  lastReward = new SkuRewards();
  endDate?: Date;
  /** What the boxes hold, in no order that tells where. */
  prizePool: readonly SkuRewards[] = [];
  /** By the places of the boxes that are open, what they held. */
  opened: ReadonlyMap<number, SkuRewards> = new Map();
}
export class PrizeNookParams {
  constructor(
    public prizeGameState: PrizeGameState,
    public boxPositionClicked = 0,
  ) {}
}

/** What a box has held, and the balls that are left. */
export interface PrizeGamePick extends Pick<PrizeGamePickDto, 'balance' | 'isRoundOver'> {
  readonly rewards: SkuRewards;
}

export interface IPrizeGameStateManager {
  readonly isPetAndPrizeFeatureReady: boolean;
  /** The opening popup is due when the player opens the pet's page from the lobby. */
  readonly openPetPopupInMainPage: boolean;
  /** The opening popup is due when the player opens the pet's page from the toaster. */
  readonly openPetPopupFromClickOnPetToaster: boolean;
  getStateAsync(promotion: string, source: PrizePickerGetSource, token?: CancellationToken): Promise<PrizeGameState>;
  /** Opens a box. */
  pickAsync(
    promotion: string,
    box: number,
    show: ShowTurn<PrizeGamePick>,
    token: CancellationToken,
  ): Promise<PrizeGamePick>;
  updatePromotionsScheduleStatus(promotions: readonly string[]): Promise<unknown>;
  /** The player has seen the opening popup. */
  rememberOpening(): void;
}
export const IPrizeGameStateManager = service<IPrizeGameStateManager>('IPrizeGameStateManager');

export interface IPrizeGameLauncher {
  showCorgiOpeningPopup(): Promise<unknown>;
  /** Opens the cave. It never fails. */
  tryOpenCorgiCaveAsync(): Promise<unknown>;
}
export const IPrizeGameLauncher = service<IPrizeGameLauncher>('IPrizeGameLauncher');
