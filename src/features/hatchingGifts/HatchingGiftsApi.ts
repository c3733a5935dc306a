import { json } from '#core/records/fields';
import { post, restApi } from '#framework/api/pipeline/restApi';
import { ServerType } from '#framework/enums/ServerType';

export class HatchingGiftsApi extends restApi(ServerType.HatchingGifts, {
  /** No screen reads the state yet, so it is handed on as the server sent it. */
  refreshStateAsync: post('refresh-state', json.any),
}) {}
