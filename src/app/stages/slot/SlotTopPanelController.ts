import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { IGameSession } from '#framework/services/session/IGameSession';
import { JackpotTopPanelController } from '../../topPanel/jackpot/JackpotTopPanelController';
import { TopPanelControllerBase } from '../../topPanel/TopPanelControllerBase';
import { BetEventsBetInfoChanged } from '../../topPanel/topPanelEvents';

/** The top panel over a machine. A win shows in its balance only when the footer has counted it. */
export class SlotTopPanelController extends TopPanelControllerBase {
  isWinCounting = () => false;

  private readonly session = inject(IGameSession);
  private readonly jackpotPanel = inject(JackpotTopPanelController);
  private shownCoins = this.session.currentCoins;

  override readonly handle = handles(
    this,
    on(BetEventsBetInfoChanged, ({ totalFeatureValue }) =>
      this.jackpotPanel.updateAvailabilityJackpot(totalFeatureValue),
    ),
  );

  initializeJackpotAsync(machineId: number, totalBet: number, getTotalBetFrom: (totalBet: number) => number) {
    return this.jackpotPanel.initialize(this.view, machineId, totalBet, getTotalBetFrom);
  }

  /** A rise waits for the next update, by when the footer has heard of the win too. */
  override gameSessionOnCoinsChanged(coins: number) {
    if (coins <= this.shownCoins) this.showCoins(coins);
  }

  override update() {
    super.update();
    const { currentCoins } = this.session;
    if (currentCoins !== this.shownCoins && !this.isDisposed && !this.isWinCounting()) this.showCoins(currentCoins);
  }

  override unload() {
    this.jackpotPanel.dispose();
    super.unload();
  }

  private showCoins(coins: number) {
    this.shownCoins = coins;
    super.gameSessionOnCoinsChanged(coins);
  }
}
