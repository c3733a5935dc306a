export interface IDisposable {
  dispose(): void;
}

/** The base of everything in the engine that must be freed. */
export class Disposable implements IDisposable {
  isDisposed = false;

  /** Only the first call acts. */
  dispose() {
    if (this.isDisposed) return;
    this.isDisposed = true;
    this.onDisposing(true);
  }

  [Symbol.dispose]() {
    this.dispose();
  }

  /** Frees what the object holds; `disposing` says that `dispose` asked for it. */
  protected onDisposing(_disposing: boolean) {}
}
