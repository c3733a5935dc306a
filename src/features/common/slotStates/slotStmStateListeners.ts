import { handles, on } from '#core/bus/handles';
import type { IEventAggregator } from '#core/bus/IEventAggregator';
import { Signal } from '#core/signals/Signal';
import type { Handle } from '#core/tasks/Handle';
import { StateStatus } from '#engine/scene/states/BaseState';
import { StateMachineStatus } from '#machines/framework/core/states/StateMachineStatus';

/** Hears on the bus where the open machine is. Its creator calls `startListening`, and disposes it. */
export abstract class StateNotificationListenerBase {
  readonly statusUpdated = new Signal<[notification: StateMachineStatus]>();
  readonly handle = handles(this, on(StateMachineStatus, this.onNotification));
  /** The state that `statusUpdated` told of last. */
  lastState: string | undefined;
  private listening: Handle | undefined;

  constructor(
    private readonly events: IEventAggregator,
    private readonly status: StateStatus,
  ) {}

  startListening() {
    this.listening ??= this.events.addListener(this);
  }

  isRightStmNotification({ currentStateStatus }: StateMachineStatus): boolean {
    return currentStateStatus === this.status;
  }

  dispose() {
    this.listening?.dispose();
    this.listening = undefined;
  }

  private onNotification(notification: StateMachineStatus) {
    if (!this.isRightStmNotification(notification)) return;
    this.lastState = notification.currentStateId;
    this.statusUpdated.emit(notification);
  }
}

export class SlotStmStateListener extends StateNotificationListenerBase {
  private readonly states: string[] = [];

  subscribeOn(states: readonly string[] = []): this {
    this.states.push(...states);
    return this;
  }

  override isRightStmNotification(notification: StateMachineStatus) {
    return super.isRightStmNotification(notification) && this.states.includes(notification.currentStateId);
  }
}

export class SlotStmStateEnteringListener extends SlotStmStateListener {
  constructor(events: IEventAggregator) {
    super(events, StateStatus.Entering);
  }
}

export class SlotStmStateExitedListener extends SlotStmStateListener {
  private readonly skippedStates: string[] = [];

  constructor(events: IEventAggregator) {
    super(events, StateStatus.Exited);
  }

  /** An exit towards one of these states is not told. */
  skipIfNext(states: readonly string[] = []): this {
    this.skippedStates.push(...states);
    return this;
  }

  override isRightStmNotification(notification: StateMachineStatus) {
    return super.isRightStmNotification(notification) && !this.skippedStates.includes(notification.nextStateId);
  }
}
