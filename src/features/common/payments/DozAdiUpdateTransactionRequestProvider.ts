import { KeyNotFoundException } from '#core/errors';
import type { IUpdateTransactionRequestProvider, StoreData } from './IUpdateTransactionRequestProvider';

export class DozAdiUpdateTransactionRequest {
  constructor(
    public signedData = '',
    public signature = '',
    public signedRequest = '',
  ) {}
}

/** For the web store. An incomplete proof fails here, so that the payment stays stored for recovery. */
export class DozAdiUpdateTransactionRequestProvider implements IUpdateTransactionRequestProvider {
  getUpdateTransactionRequest(storeData: StoreData) {
    const read = (key: string) => {
      const value = storeData[key];
      if (typeof value !== 'string') throw new KeyNotFoundException(`The proof of the purchase lacks "${key}"`);
      return value;
    };
    return new DozAdiUpdateTransactionRequest(read('signedData'), read('signature'), read('signedRequest'));
  }
}
