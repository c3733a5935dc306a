import type { TopPanelUiControl } from '#app/topPanel/TopPanelUiControl';
import { toTimeWithTotalDaysAndHoursString } from '#app/ui/countdown/timeTexts';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';

/** The countdown below the top panel's vault button. */
export class CoinBoxWidgetTimer {
  private readonly countdown = new CountdownWrapper();

  /** Without an end, or after it, the timer is hidden. */
  set(panel: TopPanelUiControl, end: Date | undefined, onEnded?: () => unknown) {
    this.countdown.dispose();
    if (!end || end.getTime() <= Date.now()) return panel.hideVaultTimer();
    const tick = (left: number) => (panel.nodes.vaultTime.text = toTimeWithTotalDaysAndHoursString(left));
    this.countdown.initialize(tick, end, () => {
      panel.hideVaultTimer();
      return onEnded?.();
    });
    panel.showVaultTimer();
  }

  dispose() {
    this.countdown.dispose();
  }
}
