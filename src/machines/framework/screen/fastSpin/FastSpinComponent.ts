import { inject } from '#core/di/inject';
import { COMPLETED_TASK } from '#core/tasks/tasks';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { FastSpinDataProvider } from './FastSpinDataProvider';

/** In a fast spin the reels stop as soon as the answer is in, and the footer counts a win only for a moment. */
export class FastSpinComponent extends SlotComponentBase {
  private readonly fastSpin = inject(FastSpinDataProvider);

  override subscribe() {
    const { winCounter } = this.machineEnvironment.footer;
    const { countingTime } = winCounter;
    this.gameStateMachine.stop.entering.add(async () => {
      const { isFastSpinFeatureEnabled, configuration } = this.fastSpin;
      winCounter.countingTime = isFastSpinFeatureEnabled ? configuration.winBoxDisplayDuration : countingTime;
      // The way to Stop has to begin before it can be cut short.
      await COMPLETED_TASK;
      if (isFastSpinFeatureEnabled) this.gameStateMachine.doStop();
    }, this);
  }
}
