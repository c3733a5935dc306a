import { service } from '#core/di/service';

/** Only Android builds have one. */
export interface IAndroidIdProvider {
  setAndroidId(id: string): void;
}
// Unprovided: only the shell of an Android phone knows this id.
export const IAndroidIdProvider = service<IAndroidIdProvider>('IAndroidIdProvider');
