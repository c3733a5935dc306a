import type { JsonObject } from '#core/records/FieldPathTools';
import { rows, string } from '#core/records/fields';
import type { Mapper } from '#core/records/mapper';
import { GameSubType } from './GameSubType';

/** A family of machines. */
export class LobbyGameDto {
  id = 0;
  name = string();
  maintenanceMode = false;
  experienceMultiplier = 0;
  subGames = rows(GameSubType);
}

/** The server sends the games as an object, each under its id. */
export class GetGamesInfoResponse {
  games = rows(LobbyGameDto);

  __mapFrom(mapper: Mapper, data: JsonObject | undefined) {
    if (data) this.games = mapper.read(rows.of(LobbyGameDto), Object.values(data));
  }
}
