import { get, post, restApi } from '../pipeline/restApi';
import { StarStorePurchaseResponse, StarStoreStateResponse } from './starRecords';

export class StarStoreApi extends restApi('StarStore', {
  getCurrentStateAsync: get('current-state', StarStoreStateResponse),
  purchaseAsync: post('purchase', StarStorePurchaseResponse, (index: number, requestGUID?: string) => ({
    index,
    requestGUID,
  })),
}) {}
