import { get, orNone, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';
import { DozaZovavUserStateResponse } from './seasonMapRecords';

const HOLY_GRAIL_INFO_ENDPOINT = 'info';

export class DozaZovavApi extends restApi(ServerType.DozaZovav, {
  getDozaZovavUserStateAsync: orNone(get(HOLY_GRAIL_INFO_ENDPOINT, DozaZovavUserStateResponse)),
}) {}
export { DozaZovavApi as IDozaZovavApi };
