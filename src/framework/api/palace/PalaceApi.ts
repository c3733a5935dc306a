import { get, orNone, post, restApi } from '../pipeline/restApi';
import {
  PalaceBuildItemResultDto,
  PalaceConfigurationDto,
  PalaceItemResultDto,
  PalaceRoomsDto,
  PalaceSpecialItemsLocationsDto,
} from './palaceRecords';

export class PalaceApi extends restApi('Palace', {
  getConfigurationAsync: orNone(get('configuration', PalaceConfigurationDto)),
  loadRoomIds: get('rooms', PalaceRoomsDto, (roomIds: readonly number[]) => ({ roomIds })),
  getSpecialItemsLocationsAsync: orNone(get('special-items-locations', PalaceSpecialItemsLocationsDto)),
  buyItemAsync: post('buy', PalaceBuildItemResultDto, (itemId: number, requestGUID: string) => ({
    itemId,
    requestGUID,
  })),
  /** Puts a special item or a trophy where it belongs, and books its leaves. */
  putUpItemAsync: post('put-up-item', PalaceItemResultDto, (claimBonusId: number) => ({ claimBonusId })),
}) {}
export { PalaceApi as IPalaceApi };
