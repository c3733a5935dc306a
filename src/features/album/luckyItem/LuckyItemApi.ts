import { int, list } from '#core/records/fields';
import { CollectiblesPayload } from '#framework/api/album/albumRecords';
import { restApi, get, post } from '#framework/api/pipeline/restApi';

export class LuckyItemPosition {
  cardId = 0;
  starsMultiplier = 1;
}
/** A series of cards, of which the player takes one. A push brings the same record. */
export class LuckyItemConfig {
  static readonly KEY = 'LuckyItem.Received';

  id = int();
  items = list(LuckyItemPosition, []);
}

export class LuckyItemApi extends restApi('LuckyItem', {
  getItemsAsync: get('items', list.of(LuckyItemConfig)),
  claimItemAsync: post('claim', CollectiblesPayload, (id: number, position: number) => ({ id, position })),
}) {}
