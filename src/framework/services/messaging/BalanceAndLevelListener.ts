import { inject } from '#core/di/inject';
import { GetUserInfoResponse } from '../../api/account/userInfo';
import { IGameSession } from '../session/IGameSession';
import { MessageListenerBase, pushes } from './MessageListenerBase';

/** Balance and level that changed without a call of this client, by a grant of the support for example. */
export class BalanceAndLevelListener extends MessageListenerBase {
  private readonly gameSession = inject(IGameSession);
  protected readonly onSubscribe = pushes({ 'User.BalanceAndLevel': [GetUserInfoResponse, this.update] });

  private update({ userLevel, userStatus }: GetUserInfoResponse) {
    this.gameSession.updateData(userLevel, userStatus);
  }
}
