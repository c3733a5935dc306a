import { service } from '#core/di/service';

export interface IPetDynamicAssetsProvider {
  getAssetsKeyAsync(): Promise<string>;
}
// Unprovided: the pets are still to come.
export const IPetDynamicAssetsProvider = service<IPetDynamicAssetsProvider>('IPetDynamicAssetsProvider');
