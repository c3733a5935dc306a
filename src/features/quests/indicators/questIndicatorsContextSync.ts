import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { GameStateMachineStates } from '#machines/framework/core/states/GameStateMachineStates';
import { SlotStmStateEnteringListener } from '../../common/slotStates/slotStmStateListeners';
import { IQuestIndicatorMessageQueue } from './QuestIndicatorMessageQueue';

const { IDLE, REGULAR_SPIN, FREE_SPIN, BONUS, BONUS_RECOVERY } = GameStateMachineStates;

/** Lets the notices of a panel wait while its screen is busy. */
export interface IQuestIndicatorsContextSync {
  startSync(): void;
}
export const IQuestIndicatorsContextSync = service<IQuestIndicatorsContextSync>('IQuestIndicatorsContextSync');

export class LobbyQuestIndicatorsContextSync implements IQuestIndicatorsContextSync {
  startSync() {}
}

/** Notices wait while the machine plays, so that they give no result away. */
export class SlotQuestIndicatorsContextSync implements IQuestIndicatorsContextSync {
  private readonly messageQueue = inject(IQuestIndicatorMessageQueue);
  private readonly states = new SlotStmStateEnteringListener(inject(IEventAggregator)).subscribeOn([
    IDLE,
    REGULAR_SPIN,
    FREE_SPIN,
    BONUS,
    BONUS_RECOVERY,
  ]);

  startSync() {
    this.states.statusUpdated.add(({ currentStateId }) => this.messageQueue.hold(currentStateId !== IDLE), this);
    this.states.startListening();
  }
  dispose() {
    this.states.dispose();
  }
}
