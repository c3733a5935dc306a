import { service } from '../di/service';
import { TaskFactory } from './TaskFactory';

export class GameThreadDispatcher {
  private readonly tasks = new TaskFactory();

  /** Runs the action on a later timer turn, outside whatever calls now. */
  toGameThreadAsync<T>(action: () => T | Promise<T>): Promise<T> {
    return this.tasks.startNew(action);
  }
}
export type IGameThreadDispatcher = Pick<GameThreadDispatcher, 'toGameThreadAsync'>;
export const IGameThreadDispatcher = service<IGameThreadDispatcher>('IGameThreadDispatcher');
