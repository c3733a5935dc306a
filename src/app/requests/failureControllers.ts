import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IViewContext } from '../ui/showing/IViewContext';

/** A feature that knows some refusals of the servers, and has a screen of its own for them. */
export interface IFailureController {
  isResponsibleFor(error: unknown): boolean;
  /** Ends when the player may try again. */
  showAsync(error: unknown, viewContext: IViewContext, token?: CancellationToken): Promise<void>;
}

export interface IMaintenanceController extends IFailureController {}
// Unprovided: this client has no maintenance screen; the common failure popup shows instead.
export const IMaintenanceController = service<IMaintenanceController>('IMaintenanceController');

export interface IAgeGateController extends IFailureController {
  getUserAgeAsync(asksPlayer: boolean, token?: CancellationToken): Promise<number>;
}
// Unprovided: this client has no age gate; the age is reported as unknown.
export const IAgeGateController = service<IAgeGateController>('IAgeGateController');
