import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';
import { UserLevelInfo } from './profileRecords';

export class UserScoreApi extends restApi(ServerType.UserScore, {
  getUserLevelInfoAsync: get('user-level-info', UserLevelInfo),
}) {}
export { UserScoreApi as IUserScoreApi };
