import { record } from '#core/records/fields';
import { ExtraPickBalance } from '#framework/api/extraPicks/ExtraPickBalance';
import { get, restApi } from '#framework/api/pipeline/restApi';

export class TreasureHuntGameInfo {
  /** Chooses the art of the board. */
  boardName = '';
  extraPickBalance = record(ExtraPickBalance);
}

export class TreasureHuntApi extends restApi('TreasureHunt', {
  getGameInfoAsync: get('info', TreasureHuntGameInfo, (game: number) => ({ game })),
}) {}
