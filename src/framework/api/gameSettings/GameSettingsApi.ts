import { json, map } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { ApiBase } from '../pipeline/ApiBase';
import { get, restApi } from '../pipeline/restApi';

export class GameSettingsByNameRequest {
  readonly setting: string;

  constructor(names: readonly string[] = []) {
    this.setting = names.join(',');
  }
}

/** The settings by their names on the server. Most are texts, also those that hold JSON. */
export const GameSettingsByNameResponse = map.of(String, json.any);
export type GameSettingsByNameResponse = Map<string, unknown>;

export class GameSettingsApi extends restApi(
  ServerType.GameService,
  {
    getGameSettingsByNameAsync: get(
      'settings/byName',
      GameSettingsByNameResponse,
      (names: readonly string[] | undefined) => new GameSettingsByNameRequest(names),
    ),
  },
  { wrapped: true, base: ApiBase },
) {}
export { GameSettingsApi as IGameSettingsApi };
