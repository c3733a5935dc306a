import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { GameStateMachineStates } from '#machines/framework/core/states/GameStateMachineStates';
import type { IQuestIndicatorsContextSync } from '../../common/quests/featureQuests';
import { IQuestIndicatorMessageQueue } from '../../common/quests/QuestIndicatorMessageQueue';
import { SlotStmStateEnteringListener } from '../../common/slotStates/slotStmStateListeners';

const { IDLE, MAKE_REQUEST, FREE_SPIN, BONUS, BONUS_RECOVERY } = GameStateMachineStates;

/** Notices wait while the machine plays, so that they give no result away. */
export class SlotQuestIndicatorsContextSync implements IQuestIndicatorsContextSync {
  private readonly messageQueue = inject(IQuestIndicatorMessageQueue);
  private readonly states = new SlotStmStateEnteringListener(inject(IEventAggregator)).subscribeOn([
    IDLE,
    MAKE_REQUEST,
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
