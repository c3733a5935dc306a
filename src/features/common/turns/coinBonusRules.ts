import { inject } from '#core/di/inject';
import { json } from '#core/records/fields';
import { INewBonusServiceApi } from '#framework/api/bonus/NewBonusServiceApi';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IBonusService } from '#framework/services/bonus/BonusService';
import type { TurnRules } from './UnseenTurn';

/** The rules of an `UnseenTurn` that has the server pay out a waiting bonus of coins. */
export function coinBonusRules(title: string): TurnRules<[bonusId: number], number> {
  const api = inject(INewBonusServiceApi);
  const bonuses = inject(IBonusService);
  return {
    send: async (id, bonusId) => {
      const answer = await api.collectBonusWithSkuData(json.any, bonusId, id);
      bonuses.resetBonusCache();
      return answer?.skuUnitResults?.[0]?.skuUnit?.skuData?.amount ?? 0;
    },
    rewardsOf: (coins) => SkuRewards.ofCoins(coins),
    title,
    belongsTo: (bonusId) => bonusId,
  };
}
