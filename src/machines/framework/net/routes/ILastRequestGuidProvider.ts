import { service } from '#core/di/service';

export interface ILastRequestGuidProvider {
  /** The GUID that the current request carries. */
  getLast(): string;
}
export const ILastRequestGuidProvider = service<ILastRequestGuidProvider>('ILastRequestGuidProvider');
