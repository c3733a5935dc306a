import { service } from '#core/di/service';

/** Only Android builds have one. */
export interface IAndroidIdProvider {
  setAndroidId(id: string): void;
}
export const IAndroidIdProvider = service<IAndroidIdProvider>('IAndroidIdProvider');
