import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';

export class ExtraPickBalanceRequest {
  constructor(readonly game: string) {}
}

export class ExtraPickBalanceResponse {
  freePicks = 0;
  paidPicks = 0;
  totalAmount = 0;
}

export class ExtraPickApi extends restApi(ServerType.ExtraPick, {
  getBalanceAsync: get('balance', ExtraPickBalanceResponse, (game: string) => new ExtraPickBalanceRequest(game)),
}) {}
export { ExtraPickApi as IExtraPickApi };
