import { FtuePathUserStatus } from '#app/ftue/FtuePathUserStatus';
import { get, orNone, post, restApi } from '#framework/api/pipeline/restApi';

export class FtuePathApi extends restApi('FtuePath', {
  getStatusAsync: orNone(get('status', FtuePathUserStatus)),
  /** Pays the rewards of an achieved mission, and answers with the path after it. */
  claimAsync: post('claim', FtuePathUserStatus, (missionIndex: number, requestGUID: string) => ({
    missionIndex,
    requestGUID,
  })),
}) {}
