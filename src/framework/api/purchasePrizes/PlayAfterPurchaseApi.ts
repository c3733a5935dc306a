import { enumTools } from '#core/records/enumTools';
import { enumOf, list, record } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { type SkuId, SkuIdTools } from '../../enums/SkuId';
import { get, restApi } from '../pipeline/restApi';
import { PrizeSkuPurchaseInfo } from '../rewards/rewardRecords';
import { SkuReward } from '../rewards/SkuReward';

export enum PrizeStatus {
  Not_Available = 0,
  Available = 1,
  Collected = 2,
}
export const PrizeStatusTools = enumTools('PrizeStatus', PrizeStatus);

export class PlayAfterPurchasePrizeDto {
  position = 0;
  skuReward = record(SkuReward);
  status = enumOf(PrizeStatusTools, PrizeStatus.Not_Available);
}

export class PlayAfterPurchaseInfoResponse {
  purchaseInfo = record(PrizeSkuPurchaseInfo);
  prizes = list(PlayAfterPurchasePrizeDto, []);
}

export class PlayAfterPurchaseApi extends restApi(ServerType.PlayAfterPurchase, {
  getRecentlyPurchasedBenefit: get(
    'info?percent={percent}&prizeSkuId={prizeSkuId}',
    PlayAfterPurchaseInfoResponse,
    (prizeSkuId: SkuId, percent: number) => ({ percent, prizeSkuId: SkuIdTools.toText(prizeSkuId) }),
  ),
}) {}
export { PlayAfterPurchaseApi as IPlayAfterPurchaseApi };
