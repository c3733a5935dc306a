import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { ISocialJackpotApi } from './SocialJackpotApi';
import { SocialJackpotsModel } from './socialJackpots';

/** Lobby and machines go on without the jackpots when these cannot be read. */
export class SocialJackpotApiService {
  private readonly api = inject(ISocialJackpotApi);
  private readonly log = new Logger('SocialJackpotApiService');

  async getJackpotsAsync(): Promise<SocialJackpotsModel> {
    try {
      return new SocialJackpotsModel(await this.api.getJackpotsAsync());
    } catch (error) {
      this.log.error('GetJackpotsAsync() failed', error);
      return new SocialJackpotsModel();
    }
  }
}
export { SocialJackpotApiService as ISocialJackpotApiService };
