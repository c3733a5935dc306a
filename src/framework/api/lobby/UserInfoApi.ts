import { get, restApi } from '../core/restApi';
import { GetUserInfoResponse } from '../core/userInfo';

export class UserInfoApi extends restApi('UserInfo', {
  getUserInfoAsync: get('user-info', GetUserInfoResponse, { isRetryAllowed: true }),
}) {}
export { UserInfoApi as IUserInfoApi };
