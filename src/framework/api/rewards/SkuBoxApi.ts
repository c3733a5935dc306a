import { list, string } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { PalaceBoxDto } from '../palace/palaceRecords';
import { get, restApi } from '../pipeline/restApi';

const RELATIVE_ADDRESS_STATE = 'state';

export class SkuBoxStateDto extends PalaceBoxDto {
  /** The player sees what is in it before it is bought. */
  transparent = false;
  /** What kind of goods it holds, such as "Skin". */
  subType = string();
}
export class SkuBoxesStateResponse {
  boxes = list(SkuBoxStateDto, []);
}

export class SkuBoxApi extends restApi(ServerType.SkuBox, {
  getBoxesInfoAsync: get(RELATIVE_ADDRESS_STATE, SkuBoxesStateResponse, (boxIds: readonly number[]) => ({ boxIds })),
}) {}
export { SkuBoxApi as ISkuBoxApi };
