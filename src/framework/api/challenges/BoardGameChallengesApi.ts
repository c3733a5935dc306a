import { get, orNone, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';
import { Challenge } from './Challenge';

export class BoardGameChallengesApi extends restApi(ServerType.BoardGameChallenges, {
  getAvailableChallengesAsync: orNone(get('challenges/infinity', Challenge)),
}) {}
export { BoardGameChallengesApi as IBoardGameChallengesApi };
