import { list } from '../../../core/records/fields';
import { get, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';
import { PalaceBoxDto } from '../palace/palaceRecords';

const RELATIVE_ADDRESS_STATE = 'state';

export class SkuBoxesStateResponse {
  boxes = list(PalaceBoxDto, []);
}

export class SkuBoxApi extends restApi(ServerType.SkuBox, {
  getBoxesInfoAsync: get(RELATIVE_ADDRESS_STATE, SkuBoxesStateResponse, (boxIds: readonly number[]) => ({ boxIds })),
}) {}
export { SkuBoxApi as ISkuBoxApi };
