import { service } from '#core/di/service';
import { KeyNotFoundException } from '#core/errors';

/** What a store answers to a purchase. */
export type StoreData = Readonly<Record<string, unknown>>;

/** Makes the body with which a purchase in one store is proved to the server. */
export interface IUpdateTransactionRequestProvider {
  getUpdateTransactionRequest(storeData: StoreData): object;
}
export const IUpdateTransactionRequestProvider = service<IUpdateTransactionRequestProvider>(
  'IUpdateTransactionRequestProvider',
);

/** Fills each field of a new body. An incomplete proof fails here, so that the payment stays stored for recovery. */
export function readProof<Request extends object>(type: new () => Request, storeData: StoreData): Request {
  const request = new type();
  for (const name of Object.keys(request)) {
    if (typeof storeData[name] !== 'string') {
      throw new KeyNotFoundException(`The proof of the purchase lacks "${name}"`);
    }
    Object.assign(request, { [name]: storeData[name] });
  }
  return request;
}
