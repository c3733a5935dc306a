import { list } from '#core/records/fields';
import { BombStrikeState } from '#framework/api/boardGames/bombStrikeRecords';
import { get, orNone, restApi } from '#framework/api/pipeline/restApi';

export class BombBetRange {
  /** A total bet. -1 stands for the machine's highest bet, whose range comes first; the others follow in rising order. */
  minBet = 0;
  /** The numbers of bombs that one spin can give. */
  packages = list(Number, []);
}

export class BombStrikeApi extends restApi('BombStrike', {
  getInventoryAsync: orNone(get('inventory', BombStrikeState)),
  getBetRangesAsync: get('bet-ranges', list.of(BombBetRange)),
}) {}
