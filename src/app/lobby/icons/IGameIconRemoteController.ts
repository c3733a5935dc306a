import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';

/** Fetches the machines' own icon art. Without it, and until it answers, an icon shows a card with the name. */
export interface IGameIconRemoteController {
  getMachineIcon(machineId: number, token?: CancellationToken): Promise<AbstractNode | undefined>;
}
// Unprovided: the lobby shows its scenes' own icons without it.
export const IGameIconRemoteController = service<IGameIconRemoteController>('IGameIconRemoteController');
