import type { IGameThreadDispatcher } from './IGameThreadDispatcher';
import { TaskFactory } from './TaskFactory';

export class GameThreadDispatcher implements IGameThreadDispatcher {
  private readonly tasks = new TaskFactory();

  toGameThreadAsync<T>(action: () => T | Promise<T>): Promise<T> {
    return this.tasks.startNew(action);
  }
}
