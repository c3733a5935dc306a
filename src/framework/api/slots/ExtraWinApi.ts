import { list } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';
import { SkuReward } from '../rewards/SkuReward';

/** What a spin has won beside the win of its reels. */
export class ExtraWinInfoResponse {
  machineId = 0;
  winAmount = 0;
  rewards = list(SkuReward, []);
}

export class ExtraWinApi extends restApi(ServerType.ExtraWin, {
  /** The GUID is that of the spin. */
  getExtraWinAsync: get(
    'public/info?requestGUID={requestGUID}&machineId={machineId}',
    ExtraWinInfoResponse,
    (requestGUID: string, machineId: number) => ({ requestGUID, machineId }),
  ),
}) {}
export { ExtraWinApi as IExtraWinApi };
