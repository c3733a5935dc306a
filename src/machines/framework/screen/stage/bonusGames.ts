import type { Awaiter } from '#core/tasks/Awaiter';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

/** Asks the stage to play a bonus game over the machine. The stage releases the awaiter. */
export class SlotEventsOnBonus {
  constructor(
    readonly awaiter: Awaiter,
    readonly startParams: BonusStartParams,
  ) {}
}
export class BonusEventsCoinsWon {
  constructor(readonly shareTotalWin: number) {}
}
export class BonusEventsFreeSpinsWon {
  constructor(readonly freeSpinsCount: number) {}
}

export interface BonusStartParams {
  /** The player left the game unfinished, and is asked first whether to go on with it. */
  readonly isRecovery: boolean;
  createGameAsync(token: CancellationToken): Promise<ISlotBonusGame>;
}

/** A bonus game that takes the whole slot screen. */
export interface ISlotBonusGame {
  readonly node: ContainerNode;
  readonly result: { readonly shareTotalWin: number; readonly freeSpinsCount: number } | undefined;
  /** Resolves when the game is over. */
  playAsync(token: CancellationToken): Promise<void>;
  activateCheat(): void;
  // The stage ends it with these, in their order.
  deinitialize(): void;
  stop(): void;
  unload(): void;
  destroy(): void;
}
