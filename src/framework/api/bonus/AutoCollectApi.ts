import { ServerType } from '../../enums/ServerType';
import { get, post, restApi } from '../pipeline/restApi';
import { AutoCollectBonusInfo } from './timeBonusRecords';

export class AutoCollectStatusResponse extends AutoCollectBonusInfo {}

export class AutoCollectActivateResponse extends AutoCollectBonusInfo {}

/** Collects the lobby's bonus while the player is away. */
export class AutoCollectApi extends restApi(
  ServerType.AutoCollect,
  {
    getStatusAsync: get('status', AutoCollectStatusResponse),
    activateAsync: post('activate', AutoCollectActivateResponse),
  },
  { wrapped: true },
) {}
