import { inject } from '#core/di/inject';
import { IBoardGameChallengesApi } from './BoardGameChallengesApi';
import { type Challenge, ChallengesList } from './Challenge';
import type { ChallengesGroup } from './ChallengesGroup';
import { ICustomChallengesApi } from './CustomChallengesApi';
import type { IAvailableChallengesService } from './IAvailableChallengesService';

/** Works over a server that offers one challenge at a time, whichever group is asked for. */
abstract class SingleChallengeService implements IAvailableChallengesService {
  async getAllAvailableChallengesAsync() {
    return new ChallengesList([await this.askAsync()]);
  }

  getAvailableChallengeAsync(_group: ChallengesGroup) {
    return this.getAllAvailableChallengesAsync();
  }

  protected abstract askAsync(): Promise<Challenge | undefined>;
}

export class BoardGameChallengesService extends SingleChallengeService {
  private readonly boardGameChallengesApi = inject(IBoardGameChallengesApi);

  protected askAsync() {
    return this.boardGameChallengesApi.getAvailableChallengesAsync();
  }
}

export class CustomChallengesService extends SingleChallengeService {
  private readonly customChallengesApi = inject(ICustomChallengesApi);

  protected askAsync() {
    return this.customChallengesApi.getAvailableChallengesAsync();
  }
}
