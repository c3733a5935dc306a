import { inject } from '#core/di/inject';
import { JackpotPanelFillComponent } from '../../../framework/components/jackpots/panelComponents';
import { MiniSlotsConfig } from './miniSlotRecords';

/** The jackpots grow from spin to spin. In the mini slots they are at their highest. */
export class MiniSlotJackpotPanelComponent extends JackpotPanelFillComponent {
  private readonly config = inject(MiniSlotsConfig);

  updateJackpotToMax() {
    const { totalFeatureValue } = this.machineEnvironment.betManager;
    for (const item of this.dataProvider.items) {
      item.winAmount = Math.round((this.config.jackpotMaximums[item.id] ?? 0) * totalFeatureValue);
    }
  }
}
