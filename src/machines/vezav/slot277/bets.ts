import { inject } from '#core/di/inject';
import * as kit from '../../kit';

/** The average of the bets on one line, by which super free spins pay. */
export class Slot277AverageBetProvider implements kit.IAverageBetDataProvider {
  private readonly startGameResponseProvider = inject(kit.IStartGameResponseProvider);
  private readonly responseProvider = inject(kit.IResponseProvider);

  getAverageBet() {
    const response = this.getLastResponse();
    return response ? kit.SpinResponseFeatureExtensions.getAverageBet(response) : 0;
  }

  getLastResponse(): kit.SpinResponse | undefined {
    return this.responseProvider.current ?? this.startGameResponseProvider.response.spinResponse;
  }

  getTotalAverageBet() {
    return Math.round(this.getAverageBet() * (this.getLastResponse()?.linesCount ?? 0));
  }
}

/** Shows in the footer by which bet the spins pay. */
export class Slot277AverageBetController implements kit.IAverageBetController {
  private readonly averageBet = inject(Slot277AverageBetProvider);
  private readonly betCorrector = inject(kit.AverageBetCorrector);
  private readonly footer = inject(kit.ISpinStopFooter);

  setAverageBet() {
    const bet = this.averageBet.getTotalAverageBet();
    if (bet) this.footer.setTotalBet(bet);
  }

  setLastBet() {
    this.betCorrector.resetTotalBet();
  }
}

export class ConditionalAverageBetController implements kit.IAverageBetController {
  constructor(
    private readonly averageBetController: kit.IAverageBetController,
    private readonly condition: kit.ICondition,
  ) {}

  setAverageBet() {
    if (this.condition.isSatisfied()) this.averageBetController.setAverageBet();
  }

  setLastBet() {
    this.averageBetController.setLastBet();
  }
}

export class LastBetWorker extends kit.workerOn(kit.IAverageBetController, (bets) => bets.setLastBet()) {}
