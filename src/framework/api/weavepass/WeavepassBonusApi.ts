import { BaseResponse } from '../core/BaseResponse';
import { get, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';

export class WeavepassBonusAmountResponse extends BaseResponse {
  bonusAmount = 0;
}

export class WeavepassBonusApi extends restApi(ServerType.WeavepassBonus, {
  getAmountAsync: get('amount', WeavepassBonusAmountResponse, { json: true }),
}) {}
