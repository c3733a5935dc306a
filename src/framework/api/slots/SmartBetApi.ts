import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';
import { EligibilityBetsResponse } from './betRecords';

export class SmartBetApi extends restApi(ServerType.SmartBet, {
  getBetsAsync: get('bets?machineId={machineId}', EligibilityBetsResponse, (machineId: number) => ({ machineId })),
}) {}
export { SmartBetApi as ISmartBetApi };
