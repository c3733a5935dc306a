import { type IUpdateTransactionRequestProvider, readProof, type StoreData } from './IUpdateTransactionRequestProvider';

export class DozAdiUpdateTransactionRequest {
  signedData = '';
  signature = '';
  signedRequest = '';
}

/** Serves the web store. */
export class DozAdiUpdateTransactionRequestProvider implements IUpdateTransactionRequestProvider {
  getUpdateTransactionRequest(storeData: StoreData) {
    return readProof(DozAdiUpdateTransactionRequest, storeData);
  }
}
