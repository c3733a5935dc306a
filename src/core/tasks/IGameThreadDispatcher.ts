import { service } from '../di/service';

export interface IGameThreadDispatcher {
  /** Runs the action on a later timer turn, outside whatever calls now. */
  toGameThreadAsync<T>(action: () => T | Promise<T>): Promise<T>;
}
export const IGameThreadDispatcher = service<IGameThreadDispatcher>('IGameThreadDispatcher');
