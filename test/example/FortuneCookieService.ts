import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { PlayerState } from '#features/common/PlayerState';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { CookieJar, type Fortune, FortuneCookieApi } from './FortuneCookieApi';

/** Holds the player's jar, and keeps it current from the server's pushes and answers. */
export class FortuneCookieService extends MessageListenerBase {
  private readonly api = inject(FortuneCookieApi);
  readonly jar = new PlayerState({ read: (token) => this.api.getJarAsync(token) });
  protected readonly onSubscribe = pushes({ [CookieJar.KEY]: [CookieJar, this.takeJarAsync] });
  /** It is kept after a failure, so that the server books a second try only once. */
  private crackId = newGuid();

  async crackAsync(token?: CancellationToken): Promise<Fortune> {
    const fortune = await this.api.crackAsync(this.crackId, token);
    this.crackId = newGuid();
    await this.takeJarAsync(fortune.jar);
    return fortune;
  }

  private async takeJarAsync(jar: CookieJar) {
    await this.jar.receiveAsync(jar);
  }
}
