import { list } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';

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
