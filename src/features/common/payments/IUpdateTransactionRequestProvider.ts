import { service } from '#core/di/service';

/** What a store answers to a purchase. */
export type StoreData = Readonly<Record<string, unknown>>;

/** Makes the body with which a purchase in one store is proved to the server. */
export interface IUpdateTransactionRequestProvider {
  getUpdateTransactionRequest(storeData: StoreData): object;
}
export const IUpdateTransactionRequestProvider = service<IUpdateTransactionRequestProvider>(
  'IUpdateTransactionRequestProvider',
);
