import {
  DragonRunGameInfoDto,
  DragonRunHitDto,
  DragonRunProgressDto,
  DragonRunSpinDto,
} from '#framework/api/boardGames/dragonRunRecords';
import { get, orNone, post, restApi } from '#framework/api/pipeline/restApi';

export class DragonRunApi extends restApi('DragonRun', {
  getCurrentGameInfoAsync: orNone(get('current-game-info', DragonRunGameInfoDto)),
  getMilestonesDataAsync: get('milestones-data', DragonRunProgressDto),
  spinAsync: post('spin', DragonRunSpinDto, (requestGUID: string) => ({ requestGUID })),
  /** Tells that the player has seen the dragon's last hit. */
  hitAsync: orNone(post('hit', DragonRunHitDto)),
}) {}
