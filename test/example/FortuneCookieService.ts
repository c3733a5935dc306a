import { inject } from '#core/di/inject';
import { PlayerState } from '#features/common/PlayerState';
import { UnseenTurn } from '#features/common/turns/UnseenTurn';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { CookieJar, FortuneCookieApi } from './FortuneCookieApi';

/** Holds the player's jar, which the server's pushes keep current, and cracks its cookies. */
export class FortuneCookieService extends MessageListenerBase {
  private readonly api = inject(FortuneCookieApi);
  /** A cracked cookie pays at once. What the player has not seen of it is told in the next lobby. */
  readonly cracks = new UnseenTurn('Fortune cookie', {
    send: (id: string) => this.api.crackAsync(id),
    rewardsOf: ({ coins }) => SkuRewards.ofCoins(coins),
    title: 'From your last cookie',
  });
  readonly jar = new PlayerState({ read: (token) => this.cracks.readAsync(() => this.api.getJarAsync(token)) });
  protected readonly onSubscribe = pushes({ [CookieJar.KEY]: [CookieJar, this.takeJarAsync] });

  private async takeJarAsync(jar: CookieJar) {
    await this.jar.receiveAsync(jar);
  }
}
