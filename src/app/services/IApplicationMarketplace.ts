import { service } from '../../core/di/service';

export interface IApplicationMarketplace {
  openUpdatePage(): void;
}
export const IApplicationMarketplace = service<IApplicationMarketplace>('IApplicationMarketplace');
