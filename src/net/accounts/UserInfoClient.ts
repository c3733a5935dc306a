import type { CancellationToken } from '#core/tasks/CancellationToken';
import { HttpMethod } from '../http/HttpRequest';
import { UserServiceException } from './accountErrors';
import { UserAccountInfo } from './accountRecords';
import { ServiceClient } from './ServiceClient';

export class UserInfoClient extends ServiceClient {
  async getUserInfoAsync(token?: CancellationToken): Promise<UserAccountInfo> {
    const call = { name: 'GetUserInfoAsync', method: HttpMethod.GET, path: `/login-service/me?nocache=${Date.now()}` };
    const info = await this.askAsync(UserAccountInfo, call, token);
    if (!/^\d+$/.test(info.userId ?? '')) throw new UserServiceException(call.name, 'the answer names no user');
    return info;
  }
}
