import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { type ExtraPicksGameType, ExtraPicksGameTypeTools } from '../../enums/ExtraPicksGameType';
import { IExtraPickApi } from './ExtraPickApi';

export class ExtraPicksService {
  private readonly api = inject(IExtraPickApi);

  async getPicksTotalAmount(gameType: ExtraPicksGameType, token?: CancellationToken): Promise<number> {
    const { totalAmount } = await this.api.getBalanceAsync(ExtraPicksGameTypeTools.toText(gameType), token);
    return totalAmount;
  }
}
export { ExtraPicksService as IExtraPicksService };
