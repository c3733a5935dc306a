import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import { FreeSpinsEndPopupData } from '../../core/messages/freeSpinsMessages';
import { SpinResponseTools } from '../../net/features/SpinResponseTools';
import type { IPopupDataProvider } from '../popups/PopupOpener';

export class StartFreeSpinsPopupDto {
  constructor(
    public currentFreeSpins = 0,
    public totalFreeSpins = 0,
    /** The free spins that this spin has won. */
    public freeSpinsQuantity = 0,
    public freeSpinModeId = 0,
  ) {}
}

export interface IFreeSpinsCalculator {
  getFreeSpinsQuantity(): number;
}
export const IFreeSpinsCalculator = service<IFreeSpinsCalculator>('IFreeSpinsCalculator');

export interface IFreeSpinsStartPopupDataProvider extends IPopupDataProvider<StartFreeSpinsPopupDto> {}
export const IFreeSpinsStartPopupDataProvider = service<IFreeSpinsStartPopupDataProvider>(
  'IFreeSpinsStartPopupDataProvider',
);

export interface IFreeSpinsEndPopupDataProvider extends IPopupDataProvider<FreeSpinsEndPopupData> {}
export const IFreeSpinsEndPopupDataProvider = service<IFreeSpinsEndPopupDataProvider>('IFreeSpinsEndPopupDataProvider');

export class FreeSpinsQuantityCalculator implements IFreeSpinsCalculator {
  private readonly responseProvider = inject(IResponseProvider);

  getFreeSpinsQuantity() {
    const { current, previous } = this.responseProvider;
    const difference = current.freeSpins.count - SpinResponseTools.getFreeSpinsBefore(current, previous);
    if (difference <= 1) return 0;
    // Within a series, the spin that has won them was one of those that were left.
    return current.totalFreeSpins > current.freeSpins.count ? difference + 1 : difference;
  }
}

export class FreeSpinsStartPopupDataProvider implements IFreeSpinsStartPopupDataProvider {
  protected readonly responseProvider = inject(IResponseProvider);
  private readonly freeSpinCalculator = inject(IFreeSpinsCalculator);

  getPopupData() {
    const { current, previous } = this.responseProvider;
    const quantity = this.freeSpinCalculator.getFreeSpinsQuantity();
    return new StartFreeSpinsPopupDto(
      previous?.currentFreeSpins ?? 0,
      current.totalFreeSpins,
      quantity,
      current.freeSpinModeId,
    );
  }
}

export class FreeSpinsEndPopupDataProvider implements IFreeSpinsEndPopupDataProvider {
  protected readonly responseProvider = inject(IResponseProvider);

  getPopupData() {
    const { freeSpinsAmount, totalFreeSpins, freeSpinModeId } = this.responseProvider.current;
    return new FreeSpinsEndPopupData(freeSpinsAmount, totalFreeSpins, freeSpinModeId);
  }
}
