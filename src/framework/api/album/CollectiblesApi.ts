import { enumTools } from '#core/records/enumTools';
import { enumOf, list, record } from '#core/records/fields';
import { get, nothing, post, restApi } from '../pipeline/restApi';
import { JokerChestRewardResult } from '../rewards/rewardRecords';
import { CollectiblesPayload, CollectiblesSetGroup, CollectiblesUserState, PowerItemInfo } from './albumRecords';
import { StarsAddedDto } from './starRecords';

export enum CardType {
  Common = 0,
  Coins = 1,
}
export const CardTypeTools = enumTools('CardType', CardType);

export class CollectiblesCard {
  id = 0;
  name = '';
  /** It lies between 1 and 5. */
  rareness = 1;
  cardSubType = '';
  cardType = enumOf(CardTypeTools, CardType.Common);
}
export class CollectiblesSet {
  id = 0;
  groupId = 0;
  name = '';
  description = '';
  imageUrl = '';
  titleLogoUrl = '';
  cards = list(CollectiblesCard, []);
}
export class CollectiblesGroup {
  id = 0;
  opened = false;
}
export class CollectiblesAlbum {
  id = 0;
  name = '';
  groups = list(CollectiblesGroup, []);
  sets = list(CollectiblesSet, []);
}
export class CollectiblesConfig {
  albums = list(CollectiblesAlbum, []);
  /** Above this share of the cards the side panel tells how many the player has. */
  collectiblesAlbumProgressPercent = 0;
}

export class CollectedCardTimeStamp {
  cardId = 0;
  timeStamp = 0;
}
export class CollectedCardsHistory {
  collectedCardsHistory = list(CollectedCardTimeStamp, []);
}

export class CardPackageTypeInfo {
  typeId = 0;
  name = '';
  /** The chest holds `totalCount` cards, and `count` of them are at least this rare. */
  rareness = 0;
  count = 0;
  totalCount = 0;
  /** The sub-types of the special cards that it can hold. */
  specialItems = list(String, []);
}
export class CardPackageInfo {
  packageId = 0;
  typeInfo = record(CardPackageTypeInfo);
}
export class CardPackageInfos {
  info = list(CardPackageInfo, []);
}

export class CollectiblesApi extends restApi('Collectibles', {
  getCollectiblesConfig: get('collectibles-config', CollectiblesConfig),
  /** Each album with its reward and those of its sets. */
  getCollectiblesBenefits: get('collectibles-benefits', list.of(CollectiblesSetGroup)),
  getCollectiblesUserState: get('collectibles-user-state', CollectiblesUserState, (albumId: number) => ({ albumId })),
  getCollectiblesUserCardTimeStamp: get('collectibles-user-card-time-stamp', CollectedCardsHistory),
  getCardPackageInfo: get('card-package-info', CardPackageInfos, (packageIds: readonly number[]) => ({ packageIds })),
  getPowerItemsAsync: get('power-items', list.of(PowerItemInfo)),
  markSetSeenAsync: post('set-seen', nothing, (setId: number) => ({ setId })),
  /** Empties a completed album, and leaves any other as it is. */
  restartAlbumAsync: post('restart', nothing),
}) {}
export { CollectiblesApi as ICollectiblesApi };

export class JokerChestInfo {
  jokers = list(JokerChestRewardResult, []);
  /** The cards that the first of the jokers may give. */
  cardIds = list(Number, []);
}
export class JokerChestApi extends restApi('JokerChest', {
  getJokerChestInfoAsync: get('joker-chest-info', JokerChestInfo),
  postJokerChestRewardAsync: post('joker-chest-reward', CollectiblesPayload, (jokerId: number, cardId: number) => ({
    jokerId,
    cardId,
  })),
}) {}
export { JokerChestApi as IJokerChestApi };

export class ChestsHistory {
  /** The latest comes first. A package id of -1 marks cards that came without a chest. */
  chestsHistory = list(StarsAddedDto, []);
  starsBalance = 0;
}
export class StarConverterApi extends restApi('StarConverter', { historyAsync: get('history', ChestsHistory) }) {}
export { StarConverterApi as IStarConverterApi };
