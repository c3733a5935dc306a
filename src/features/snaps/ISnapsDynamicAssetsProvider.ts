import { service } from '#core/di/service';

export interface ISnapsDynamicAssetsProvider {
  /** Returns the key of the current release's pack. */
  getAssetsKeyAsync(): Promise<string>;
}
// Unprovided: the photo album is still to come.
export const ISnapsDynamicAssetsProvider = service<ISnapsDynamicAssetsProvider>('ISnapsDynamicAssetsProvider');
