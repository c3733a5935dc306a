import type { TopPanelUiControl } from '#app/topPanel/TopPanelUiControl';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { Handle } from '#core/tasks/Handle';
import { CoinBoxWidgetTimer } from '../common/coinBox/CoinBoxWidgetTimer';
import { OnDepositBoxWidgetClickEvent } from './depositBoxMessages';

/** Dresses the top panel's vault button as the deposit box. */
export class DepositBoxWidgetManager {
  private readonly events = inject(IEventAggregator);
  private readonly timer = new CoinBoxWidgetTimer();
  private readonly clicks: Handle;

  constructor(readonly panel: TopPanelUiControl) {
    this.clicks = panel.vault2Button.clicked.add(
      () => this.events.sendMessage(new OnDepositBoxWidgetClickEvent()),
      this,
    );
  }

  chooseInitState(isMaxedOut: boolean, isLobby: boolean, isDownloaded: boolean, isOpened: boolean) {
    this.panel.setVault2WidgetState(false, isMaxedOut, isDownloaded, isOpened, false, isLobby);
  }
  chooseSpinState(isMaxedOut: boolean, hasGrown: boolean, isDownloaded: boolean, isOpened: boolean) {
    this.panel.setVault2WidgetState(false, isMaxedOut, isDownloaded, isOpened, hasGrown);
  }
  setMigrationTimer(isShown: boolean, end: Date | undefined) {
    this.timer.set(this.panel, isShown ? end : undefined);
  }
  dispose() {
    this.clicks.dispose();
    this.timer.dispose();
  }
}
