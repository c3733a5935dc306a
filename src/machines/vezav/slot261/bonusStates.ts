import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';

const BonusDoneMessage = kit.SlotEventsBonusFinished;

export class BonusStateController extends kit.callInState(
  kit.GameStateMachineStates.BONUS,
  kit.IBonusGameController,
  (bonus, token) => bonus.processBonusAsync(token),
) {}

/** A bonus that was left open is played as a new one is. */
export class BonusRecoveryStateController extends kit.StateMachineStateControllerBase {
  readonly stateName = kit.GameStateMachineStates.BONUS_RECOVERY;
  private readonly bonusStateController = inject(BonusStateController);

  getStateEnterAction() {
    return this.bonusStateController.getStateEnterAction();
  }
}

/** Holds the machine's controls during the bonus. */
export class BonusGameLockingDecorator implements kit.IBonusGameController {
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly footer = inject(kit.ISpinStopFooter);

  constructor(private readonly controller: kit.IBonusGameController) {}

  async processBonusAsync(token: CancellationToken) {
    if (token.isCancellationRequested) return;
    this.eventAggregator.sendMessage(new kit.SlotLockMessage());
    this.footer.toBusySpin();
    try {
      await this.controller.processBonusAsync(token);
    } finally {
      this.eventAggregator.sendMessage(new kit.SlotUnlockMessage());
      this.eventAggregator.sendMessage(new BonusDoneMessage());
      if (!token.isCancellationRequested) this.footer.toIdleSpin();
    }
  }
}
