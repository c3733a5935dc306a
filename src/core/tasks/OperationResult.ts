import { InvalidOperationException } from '../errors';

/** The value of an operation, or the fact that it was cancelled. */
export class OperationResult<T = void> {
  static createEmpty<T>(): OperationResult<T> {
    return new OperationResult<T>(false);
  }

  static createCompleted<T>(value: T): OperationResult<T> {
    return new OperationResult(true, value);
  }

  private constructor(
    readonly isCompleted: boolean,
    private readonly value?: T,
  ) {}

  get isCancelled(): boolean {
    return !this.isCompleted;
  }

  get result(): T {
    if (this.isCancelled) throw new InvalidOperationException('Result is undefined in Cancelled result');
    return this.value as T;
  }
}
