import { inject } from '#core/di/inject';
import { GetUserInfoResponse } from '../../api/account/userInfo';
import { GameSession } from '../session/GameSession';
import { MessageListenerBase, pushes } from './MessageListenerBase';

/** Balance and level that changed without a call of this client, by a grant of the support for example. */
export class BalanceAndLevelListener extends MessageListenerBase {
  private readonly gameSession = inject(GameSession);
  protected readonly onSubscribe = pushes({ 'User.BalanceAndLevel': [GetUserInfoResponse, this.update] });

  private update({ userLevel, userStatus }: GetUserInfoResponse) {
    this.gameSession.updateData(userLevel, userStatus);
    // The push may have waited for the connection while the player has bought or won something.
    this.gameSession.coins.synchronizeSoon();
  }
}
