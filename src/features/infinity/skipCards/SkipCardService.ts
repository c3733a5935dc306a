import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ISkipCardApi } from '#framework/api/challenges/SkipCardApi';

export class SkipCardsCount {
  constructor(
    readonly boughtCardCount = 0,
    readonly rewardedCardCount = 0,
    /** What the player can use now. */
    readonly cardCount = 0,
  ) {}
}

export class SkipCardService {
  private readonly api = inject(ISkipCardApi);

  async getSkipCardsCountAsync(gameType: string, token?: CancellationToken) {
    const { boughtCardCount, rewardedCardCount, cardCount } = await this.api.getSkipCardsCountAsync(gameType, token);
    return new SkipCardsCount(boughtCardCount, rewardedCardCount, cardCount);
  }
}
