import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { SlotEventsBonusFinished, SlotEventsUpdateUserBalance } from '../../core/messages/slotMessages';
import { GameStateMachineStates as States } from '../../core/states/GameStateMachineStates';
import { InGameBonusControllerBase } from './inGameBonus';

/**
 * Plays the machine's `InGameBonusControllerBase` when a bonus is won or was left open. Without one it does nothing. A
 * machine may also register a component of its own as this class.
 */
export class InGameBonusComponent extends SlotComponentBase {
  private readonly controller = inject.optional(InGameBonusControllerBase);

  override initialize() {
    if (!this.controller) return;
    for (const state of [States.BONUS, States.BONUS_RECOVERY]) this.showIn(state, (token) => this.processAsync(token));
  }

  private async processAsync(token: CancellationToken) {
    const { eventAggregator } = this.machineEnvironment;
    try {
      await withCancellation(this.controller!.processBonusAsync(this.currentResponse), token);
    } finally {
      eventAggregator.sendMessage(new SlotEventsBonusFinished());
      eventAggregator.sendMessage(new SlotEventsUpdateUserBalance());
    }
  }
}
