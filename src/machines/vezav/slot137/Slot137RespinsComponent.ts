import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { slot137Icons as icons } from './icons';
import { slot137Scene } from './Slot137.scene';
import { Slot137SlotConfig } from './Slot137SlotConfig';
import { Slot137StickyIconsComponent } from './Slot137StickyIconsComponent';

/** Frames the coins that stay in the re-spins, and lets the ship cast off for free spins. */
export class Slot137RespinsComponent extends kit.CountedRespinsComponent {
  protected readonly countingIcons = [...icons.coins, ...icons.jackpots];
  protected readonly emptyIcon = icons.empty;
  private readonly config = inject(Slot137SlotConfig);
  private readonly stickyIcons = inject(Slot137StickyIconsComponent);
  private readonly nodes = kit.slotNodes(slot137Scene);

  override async preProcessAsync(token: CancellationToken) {
    await super.preProcessAsync(token);
    this.stickyIcons.frameStuckIcons();
  }

  getFreeSpinsDelayAnimation() {
    const { free_spins_start: start } = this.nodes;
    return new SequenceInterval([
      start.postStateMachineEventAndWait('default'),
      start.postStateMachineEventAndWait('show'),
    ]);
  }

  protected override getBeginFreeSpinsEnterAction() {
    return this.getFreeSpinsDelayAnimation();
  }

  protected override async startRespinsAsync(token: CancellationToken) {
    await super.startRespinsAsync(token);
    await this.pauseAsync(this.config.respinCounterUpdateDelay, token);
  }

  protected override async stopRespinsAsync(token: CancellationToken) {
    await super.stopRespinsAsync(token);
    this.stickyIcons.unStickIcons();
  }
}
