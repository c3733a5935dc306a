import { list } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { post, restApi } from '../pipeline/restApi';
import { PrizeSkuPurchaseInfo } from '../rewards/rewardRecords';
import { PurchasePrizeSkuData } from '../rewards/skuData';

export class ExtraPrizeInfoRequest {
  constructor(readonly prizes = list(PurchasePrizeSkuData, [])) {}
}

export class ExtraPrizeInfoResponse {
  prizes = list(PrizeSkuPurchaseInfo, []);
}

/** Tells what the prizes that come on top of a purchase are worth. */
export class ExtraPrizeApi extends restApi(ServerType.ExtraPrize, {
  getExtraPrizeBenefit: post(
    'info',
    ExtraPrizeInfoResponse,
    (prizes: PurchasePrizeSkuData[]) => new ExtraPrizeInfoRequest(prizes),
    { json: true },
  ),
}) {}
export { ExtraPrizeApi as IExtraPrizeApi };
