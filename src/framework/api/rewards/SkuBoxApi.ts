import { list } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { PalaceBoxDto } from '../palace/palaceRecords';
import { get, restApi } from '../pipeline/restApi';

const RELATIVE_ADDRESS_STATE = 'state';

export class SkuBoxesStateResponse {
  boxes = list(PalaceBoxDto, []);
}

export class SkuBoxApi extends restApi(ServerType.SkuBox, {
  getBoxesInfoAsync: get(RELATIVE_ADDRESS_STATE, SkuBoxesStateResponse, (boxIds: readonly number[]) => ({ boxIds })),
}) {}
export { SkuBoxApi as ISkuBoxApi };
