import { get, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';
import { Challenge } from './Challenge';

export class CustomChallengesApi extends restApi(ServerType.CustomChallenges, {
  getAvailableChallengesAsync: get('challenge/chase', Challenge),
}) {}
export { CustomChallengesApi as ICustomChallengesApi };
