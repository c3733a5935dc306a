import { inject } from '#core/di/inject';
import { IResponseProvider } from '../../core/answers/IResponseProvider';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import type { IWorker } from '../../core/states/IWorker';
import { ISpinStopFooter } from '../../screen/footer/footerFacets';
import { workerOn } from './workerOn';

export class FooterBusyStopWorker extends workerOn(ISpinStopFooter, (one) => one.slotFooter && one.toBusyStop()) {}
export class FooterTotalWinResetWorker extends workerOn(ISpinStopFooter, (footer) => footer.setTotalWin(0)) {}

const footerShows = (show: (footer: ISpinStopFooter, current: SpinResponse) => void) =>
  class implements IWorker {
    readonly footer = inject(ISpinStopFooter);
    readonly responseProvider = inject(IResponseProvider);

    async doWorkAsync() {
      show(this.footer, this.responseProvider.current);
    }
  };

/** The answer tells the bet on one line. */
export class FooterTotalBetWorker extends footerShows((footer, { bet, betMultiplier, linesCount }) =>
  footer.setTotalBet(bet.value * linesCount * (betMultiplier.value || 1)),
) {}
export class FooterWinAmountWorker extends footerShows((footer, { winAmount }) => footer.setTotalWin(winAmount)) {}
