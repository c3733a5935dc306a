import type { TopPanelUiControl } from '#app/topPanel/TopPanelUiControl';
import { toTimeWithTotalDaysAndHoursString } from '#app/ui/countdown/timeTexts';
import { SECOND } from '#core/dates';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';

/** The countdown below the top panel's vault button. */
export class CoinBoxWidgetTimer {
  private readonly countdown = new CountdownWrapper();

  /** Without an end, or after it, the timer is hidden. */
  set(panel: TopPanelUiControl, end: Date | undefined, onEnded?: () => unknown) {
    this.countdown.dispose();
    if (!end || end.getTime() <= Date.now()) return panel.hideVaultTimer();
    let shownSeconds = -1;
    const tick = (left: number) => {
      const seconds = Math.floor(left / SECOND);
      if (seconds !== shownSeconds) panel.nodes.vaultTime.text = toTimeWithTotalDaysAndHoursString(left);
      shownSeconds = seconds;
    };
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
