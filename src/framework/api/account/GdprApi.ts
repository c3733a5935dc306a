import { inject } from '#core/di/inject';
import { ServerType } from '../../enums/ServerType';
import { IGameSession } from '../../services/session/IGameSession';
import { sessionInfoOf } from '../../services/session/sessionInfoOf';
import { nothing, post, restApi } from '../pipeline/restApi';

export class ForgetUserRequest {
  constructor(readonly userId: string) {}
}

/** Has the player's data erased. */
export class GdprApi extends restApi(ServerType.Gdpr, {
  forgetUserAsync: post('user/forgetUser', nothing, (userId: number) => new ForgetUserRequest(String(userId)), {
    inQuery: true,
  }),
}) {
  private readonly gameSession = inject(IGameSession);

  async removeUserAsync() {
    await this.forgetUserAsync(sessionInfoOf(this.gameSession).userDbId);
  }
}
