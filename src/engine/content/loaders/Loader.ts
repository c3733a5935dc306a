import { messageOf } from '#core/errors';
import { LogStreamService } from '#core/logging/LogStreamService';
import { Signal } from '#core/signals/Signal';

/** Fetches one thing. However it ends, well, badly or cancelled, it raises `completed` once. */
export abstract class Loader<T = unknown> {
  readonly completed = new Signal<[loader: Loader]>();
  content: T | undefined;
  error: string | undefined;
  isLoading = false;
  isCompleted = false;
  /** How often a failed attempt is repeated. */
  protected retries = 0;
  private failedAttempts = 0;

  constructor(readonly url: string) {}

  get isSuccess() {
    return this.isCompleted && this.error === undefined;
  }
  /** From 0 to 1. */
  get progress() {
    return this.isCompleted ? 1 : this.resolveProgress();
  }
  load() {
    if (this.isLoading || this.isCompleted) return;
    this.isLoading = true;
    this.attempt();
  }
  /** Ends with the loader, also when that fails. */
  loadAsync(): Promise<this> {
    return new Promise((resolve) => {
      if (this.isCompleted) return resolve(this);
      this.completed.addOnce(() => resolve(this), this);
      this.load();
    });
  }
  cancel() {
    if (this.isCompleted) return;
    const { isLoading } = this;
    this.performComplete('Cancelled');
    if (isLoading) this.performCancel();
  }
  dispose() {
    this.cancel();
    this.completed.clear();
  }

  /** Ends with `performComplete` or `performFail`; a failure that it throws counts as the latter. */
  protected abstract performLoad(): void | Promise<void>;
  protected performCancel() {}
  protected resolveProgress() {
    return 0;
  }
  protected performComplete(error?: string) {
    if (this.isCompleted) return;
    this.error = error;
    if (error !== undefined) this.content = undefined;
    this.isLoading = false;
    this.isCompleted = true;
    this.completed.emit(this);
  }
  protected performFail(message: string, mayRetry = true) {
    if (!this.isCompleted && mayRetry) {
      if (this.failedAttempts++ < this.retries) return this.attempt();
      LogStreamService.instance.error('outOfRetries', `${this.url}: ${message}`);
    }
    this.performComplete(message);
  }
  protected completeWith(content: T) {
    if (!this.isCompleted) this.content = content;
    this.performComplete();
  }

  private attempt() {
    const attemptAsync = async () => this.performLoad();
    attemptAsync().catch((error: unknown) => this.performFail(messageOf(error)));
  }
}
