import { ServerType } from '../../enums/ServerType';
import { get, orNone, restApi } from '../pipeline/restApi';
import { DozaZovavUserStateResponse } from './seasonMapRecords';

const HOLY_GRAIL_INFO_ENDPOINT = 'info';

export class DozaZovavApi extends restApi(ServerType.DozaZovav, {
  getDozaZovavUserStateAsync: orNone(get(HOLY_GRAIL_INFO_ENDPOINT, DozaZovavUserStateResponse)),
}) {}
export { DozaZovavApi as IDozaZovavApi };
