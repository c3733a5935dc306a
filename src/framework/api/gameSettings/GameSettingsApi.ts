import { json, map } from '../../../core/records/fields';
import { ApiBase } from '../core/ApiBase';
import { get, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';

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
