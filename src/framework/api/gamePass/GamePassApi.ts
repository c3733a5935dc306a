import { record, string } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';

export class GamePassUserRequest {
  constructor(
    readonly gameId: string,
    readonly version: string,
  ) {}
}

export class GamePassSubscriptionDto {
  status = string();
  marketTypeId = 0;
  platform = string();
  clientTypeId = 0;
}

export class GamePassUserStateResponse {
  /** What is left of the pass; 0 without one. */
  passDurationSeconds = 0;
  subscriptionData = record(GamePassSubscriptionDto);
}

export class GamePassApi extends restApi(ServerType.GamePass, {
  getUserState: get(
    'user',
    GamePassUserStateResponse,
    (gameId: string, version: string) => new GamePassUserRequest(gameId, version),
  ),
}) {}
export { GamePassApi as IGamePassApi };
