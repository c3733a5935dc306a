import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { BombStrikeApi } from './BombStrikeApi';

export class CartavelStrikeInventoryInfo {
  constructor(
    readonly regularBombAmount = 0,
    readonly purchasedBombAmount = 0,
    readonly bombCapacity = 0,
    readonly doubleBombsExpirationTime = new Date(0),
  ) {}

  get totalBombs() {
    return this.regularBombAmount + this.purchasedBombAmount;
  }
  get isFull() {
    return this.bombCapacity > 0 && this.regularBombAmount >= this.bombCapacity;
  }
}

export class BombStrikeService {
  private readonly api = inject(BombStrikeApi);

  /** Resolves to `undefined` when the player does not take part. */
  async getInventoryAsync(token: CancellationToken) {
    const state = await this.api.getInventoryAsync(token);
    if (!state) return undefined;
    const { regularBombs, purchasedBombs, bombCapacity, doubleBombsTime } = state;
    const doubleUntil = new Date(Date.now() + doubleBombsTime);
    return new CartavelStrikeInventoryInfo(regularBombs, purchasedBombs, bombCapacity, doubleUntil);
  }
  getBetRangesAsync(token: CancellationToken) {
    return this.api.getBetRangesAsync(token);
  }
}
export { BombStrikeService as IBombStrikeService };
