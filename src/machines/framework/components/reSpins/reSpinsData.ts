import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import type { IPopupDataProvider } from '../popups/PopupOpener';

export class StartReSpinPopupDto {
  constructor(
    public currentReSpinsCount = 0,
    public maxReSpinsCount = 0,
    public reSpinsModeId = 0,
  ) {}
}

export class EndReSpinPopupDto {
  constructor(
    public winAmount = 0,
    public totalReSpins = 0,
  ) {}
}

export interface IStartReSpinPopupDataProvider extends IPopupDataProvider<StartReSpinPopupDto> {}
export const IStartReSpinPopupDataProvider = service<IStartReSpinPopupDataProvider>('IStartReSpinPopupDataProvider');

export interface IEndReSpinPopupDataProvider extends IPopupDataProvider<EndReSpinPopupDto> {}
export const IEndReSpinPopupDataProvider = service<IEndReSpinPopupDataProvider>('IEndReSpinPopupDataProvider');

export class StartReSpinPopupDataProvider implements IStartReSpinPopupDataProvider {
  protected readonly responseProvider = inject(IResponseProvider);

  getPopupData() {
    const { reSpinCount, reSpinModeId } = this.responseProvider.current;
    return new StartReSpinPopupDto(reSpinCount, reSpinCount, reSpinModeId);
  }
}

export class EndReSpinPopupDataProvider implements IEndReSpinPopupDataProvider {
  protected readonly responseProvider = inject(IResponseProvider);

  getPopupData() {
    const { winAmount, totalReSpins } = this.responseProvider.current;
    return new EndReSpinPopupDto(winAmount, totalReSpins);
  }
}

/** Each list orders one group of jackpot icons: an icon's place in it is the id of its jackpot. */
export class JackpotIconsProvider {
  constructor(private readonly iconLists: readonly (readonly number[])[] = []) {}

  get jackpotIcons(): number[] {
    return this.iconLists.flat();
  }

  /** Returns 0 for an icon of no jackpot. */
  getJackpotId(iconId: number) {
    return this.iconLists.find((icons) => icons.includes(iconId))?.indexOf(iconId) ?? 0;
  }
}
