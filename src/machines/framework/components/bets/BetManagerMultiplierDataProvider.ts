import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { MultiplierData } from '#framework/api/slots/SpinRequest';
import { IBetManagerProvider } from '../../core/components/accessors';

export interface IMultiplierDataProvider {
  getMultiplier(): MultiplierData;
}
export const IMultiplierDataProvider = service<IMultiplierDataProvider>('IMultiplierDataProvider');

export class BetManagerMultiplierDataProvider implements IMultiplierDataProvider {
  private readonly betManagerProvider = inject(IBetManagerProvider);

  getMultiplier() {
    const { betMultiplierId, featureValue } = this.betManagerProvider.betManager;
    return new MultiplierData(betMultiplierId, featureValue);
  }
}
