import {
  type IUpdateTransactionRequestProvider,
  readProof,
  type StoreData,
} from '../IUpdateTransactionRequestProvider';

export class AmazonUpdateTransactionRequest {
  amazonUserId = '';
  token = '';
}
export class GooglePlayUpdateTransactionRequest {
  signedData = '';
  signature = '';
}
export class IosUpdateTransactionRequest {
  nativeTransactionId = '';
  receiptData = '';
}

const providerOf = <Request extends object>(type: new () => Request) =>
  class implements IUpdateTransactionRequestProvider {
    getUpdateTransactionRequest(values: StoreData) {
      return readProof(type, values);
    }
  };

export class AmazonUpdateTransactionRequestProvider extends providerOf(AmazonUpdateTransactionRequest) {}
export class GooglePlayUpdateTransactionRequestProvider extends providerOf(GooglePlayUpdateTransactionRequest) {}
export class IosUpdateTransactionRequestProvider extends providerOf(IosUpdateTransactionRequest) {}
/** TOLV signs its purchases in the same form as Google Play. */
export class TolvUpdateTransactionRequestProvider extends GooglePlayUpdateTransactionRequestProvider {}
