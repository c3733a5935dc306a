import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';
import { SocialJackpotsInfoResponse } from './socialJackpots';

export class SocialJackpotApi extends restApi(ServerType.SocialJackpot, {
  getJackpotsAsync: get('jackpots/info', SocialJackpotsInfoResponse),
}) {}
export { SocialJackpotApi as ISocialJackpotApi };
