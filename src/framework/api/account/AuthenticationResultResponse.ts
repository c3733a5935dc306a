import { record } from '#core/records/fields';
import { ApiSessionInfo } from '../pipeline/ApiSessionInfo';
import { BaseResponse } from '../pipeline/BaseResponse';

export class AuthenticationResultResponse extends BaseResponse {
  sessionInfo = record(ApiSessionInfo);
  firstLogin = false;
  welcomeBonusMultiplier = 0;
  qlmStatusId = 0;
  defaultBalance = 0;
}
