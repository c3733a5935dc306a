import { ServerType } from '../../enums/ServerType';
import { BaseResponse } from '../pipeline/BaseResponse';
import { get, restApi } from '../pipeline/restApi';

export class WeavepassBonusAmountResponse extends BaseResponse {
  bonusAmount = 0;
}

export class WeavepassBonusApi extends restApi(ServerType.WeavepassBonus, {
  getAmountAsync: get('amount', WeavepassBonusAmountResponse, { json: true }),
}) {}
