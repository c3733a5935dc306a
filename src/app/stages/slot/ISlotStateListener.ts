import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';

/** What an open machine may be busy with; several can hold at once. */
export enum SlotActivity {
  Spin,
  AutoSpins,
  FreeSpins,
  ReSpins,
  BonusGame,
}

/** Tells features whether the open machine is busy, so that they do not interrupt it. */
export interface ISlotStateListener {
  readonly isFreeSpins: boolean;
  /** Free spins or re-spins run, whose next one begins by itself. */
  readonly isInSeries: boolean;
  readonly isAutoSpins: boolean;
  readonly isEmpty: boolean;
  readonly stateAdded: Signal<[state: SlotActivity]>;
  readonly stateRemoved: Signal<[state: SlotActivity]>;
  /** The last state has been removed. */
  readonly stateEmpty: Signal;
  /** Follows `stateEmpty` when the player has pressed stop since the machine was last at rest. */
  readonly stateEmptyOnStopPressed: Signal;
  readonly onSlotExit: Signal;
  add(state: SlotActivity): void;
  onSlotStageDisposed(): void;
}
export const ISlotStateListener = service<ISlotStateListener>('ISlotStateListener');
