import { get, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';
import { SocialJackpotsInfoResponse } from './socialJackpots';

export class SocialJackpotApi extends restApi(ServerType.SocialJackpot, {
  getJackpotsAsync: get('jackpots/info', SocialJackpotsInfoResponse),
}) {}
export { SocialJackpotApi as ISocialJackpotApi };
