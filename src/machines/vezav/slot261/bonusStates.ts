import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IBonusGameController } from '../../framework/components/bonus/IBonusGameController';
import { SlotEventsBonusFinished as BonusDoneMessage } from '../../framework/core/messages/slotMessages';
import { GameStateMachineStates } from '../../framework/core/states/GameStateMachineStates';
import { callInState, StateMachineStateControllerBase } from '../../framework/core/states/stateControllers';
import { ISpinStopFooter } from '../../framework/screen/footer/footerFacets';
import { SlotLockMessage, SlotUnlockMessage } from '../../framework/screen/footer/footerMessages';

export class BonusStateController extends callInState(
  GameStateMachineStates.BONUS,
  IBonusGameController,
  (bonus, token) => bonus.processBonusAsync(token),
) {}

/** A bonus that was left open is played as a new one is. */
export class BonusRecoveryStateController extends StateMachineStateControllerBase {
  readonly stateName = GameStateMachineStates.BONUS_RECOVERY;
  private readonly bonusStateController = inject(BonusStateController);

  getStateEnterAction() {
    return this.bonusStateController.getStateEnterAction();
  }
}

/** Holds the machine's controls during the bonus. */
export class BonusGameLockingDecorator implements IBonusGameController {
  private readonly eventAggregator = inject(IEventAggregator);
  private readonly footer = inject(ISpinStopFooter);

  constructor(private readonly controller: IBonusGameController) {}

  async processBonusAsync(token: CancellationToken) {
    if (token.isCancellationRequested) return;
    this.eventAggregator.sendMessage(new SlotLockMessage());
    this.footer.toBusySpin();
    try {
      await this.controller.processBonusAsync(token);
    } finally {
      this.eventAggregator.sendMessage(new SlotUnlockMessage());
      this.eventAggregator.sendMessage(new BonusDoneMessage());
      if (!token.isCancellationRequested) this.footer.toIdleSpin();
    }
  }
}
