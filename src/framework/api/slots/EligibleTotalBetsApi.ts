import { list } from '../../../core/records/fields';
import { get, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';

export class EligibleTotalBetsRequest {
  constructor(readonly bets: readonly number[]) {}
}

export class EligibleTotalBet {
  totalBet = 0;
  eligible = false;
}

export class EligibleTotalBetsApi extends restApi(ServerType.Casino, {
  getEligibleTotalBets: get(
    'allowedTotalBet/{allowedTotalBet}/eligibleTotalBets/v2',
    list.of(EligibleTotalBet),
    (allowedTotalBet: number, bets: readonly number[]) =>
      Object.assign(new EligibleTotalBetsRequest(bets), { allowedTotalBet }),
  ),
}) {}
