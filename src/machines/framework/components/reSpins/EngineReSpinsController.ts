import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ISlotStateProvider } from '../../core/game/SlotStateProvider';
import { ISlotModeSwitchConfig, ISlotSwitcher } from '../../reels/modes/slotSwitchers';
import { ReSpinsControllerBase } from './ReSpinsControllerBase';

/** Shows a series on reels of its own, which come into sight before it and leave after it. */
export class EngineReSpinsController extends ReSpinsControllerBase {
  private readonly slotSwitcher = inject.optional(ISlotSwitcher);
  private readonly modes = inject.optional(ISlotModeSwitchConfig);
  private readonly slotState = inject(ISlotStateProvider);

  override async preProcessAsync(_token: CancellationToken) {
    this.switch(this.modes?.respinSlotMode);
  }

  override async endAsync(token: CancellationToken) {
    await super.endAsync(token);
    // Free spins that have won the re-spins go on afterwards.
    this.switch(this.slotState.isFreespins ? this.modes?.freeSpinSlotMode : this.modes?.regularSlotMode);
  }

  private switch(mode: number | undefined) {
    if (mode !== undefined) this.slotSwitcher?.switch(mode);
  }
}
