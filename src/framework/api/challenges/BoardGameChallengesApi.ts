import { ServerType } from '../../enums/ServerType';
import { get, orNone, restApi } from '../pipeline/restApi';
import { Challenge } from './Challenge';

export class BoardGameChallengesApi extends restApi(ServerType.BoardGameChallenges, {
  getAvailableChallengesAsync: orNone(get('challenges/infinity', Challenge)),
}) {}
export { BoardGameChallengesApi as IBoardGameChallengesApi };
