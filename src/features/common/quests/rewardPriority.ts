import { SkuId } from '#framework/enums/SkuId';

/** The order in which the quests show their rewards. */
export const REWARD_PRIORITY_LIST = [SkuId.Coins, SkuId.QuestBarPoints, SkuId.Collectibles, SkuId.PalaceGoldies];
