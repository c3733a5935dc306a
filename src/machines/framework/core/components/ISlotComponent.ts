import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { MachineEnvironment } from '../MachineEnvironment';

/** A part of a machine. The hooks run in the order given here, each over the whole list before the next one begins. */
export interface ISlotComponent {
  load?(environment: MachineEnvironment): void;
  /** Puts into the environment what other components read later. */
  processEnvironment?(): void;
  initialize?(): void;
  /** Follows the component's own `initialize`. */
  subscribe?(): void;
  initializeAsync?(token: CancellationToken): Promise<void>;
  onGameSceneLoaded?(scene: ContainerNode): void;
  /** The game state machine has started. */
  slotStarted?(): void;
  dispose?(): void;
}
/** What a machine's module also registers as this needs no place in the list: it stands behind the others. */
export const ISlotComponent = service<ISlotComponent>('ISlotComponent');

export interface IRunnableSlotComponent extends ISlotComponent {
  /** Has its turn when the reels have stopped. The machine waits for it. */
  run(token: CancellationToken): Promise<void> | void;
}
