import { GetUserInfoResponse } from '../account/userInfo';
import { get, restApi } from '../pipeline/restApi';

export class UserInfoApi extends restApi('UserInfo', {
  getUserInfoAsync: get('user-info', GetUserInfoResponse, { isRetryAllowed: true }),
}) {}
export { UserInfoApi as IUserInfoApi };
