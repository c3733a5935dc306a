import { DragonRunGameInfoDto } from '#framework/api/boardGames/dragonRunRecords';
import { get, orNone, restApi } from '#framework/api/pipeline/restApi';

export class DragonRunApi extends restApi('DragonRun', {
  getCurrentGameInfoAsync: orNone(get('current-game-info', DragonRunGameInfoDto)),
}) {}
