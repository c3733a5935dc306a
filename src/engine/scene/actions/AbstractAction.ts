import { Signal } from '#core/signals/Signal';

const noActions: readonly AbstractAction[] = [];

/** A piece of animation: it is begun, stepped until it has finished or ended early, and may be begun again. */
export abstract class AbstractAction {
  isDone = false;
  /** When true, the next step ends the action. */
  skip = false;
  /** Milliseconds since `begin`. */
  elapsed = 0;
  /** The one activator that steps it, should several have started it. */
  driver: object | undefined;
  /** Counts each `begin`, so that a step can tell that the action was restarted from within it. */
  protected run = 0;
  private beginningSignal: Signal | undefined;
  private doneSignal: Signal | undefined;

  get beginning() {
    return (this.beginningSignal ??= new Signal());
  }
  /** Is emitted once for each `begin`, also when the action is ended early. */
  get done() {
    return (this.doneSignal ??= new Signal());
  }
  /** True for an action that never finishes by itself. */
  get isEndless(): boolean {
    return this.getInnerActions().some((action) => action.isEndless);
  }
  getInnerActions(): readonly AbstractAction[] {
    return noActions;
  }

  begin() {
    this.run++;
    this.isDone = false;
    this.elapsed = 0;
    this.beginningSignal?.emit();
  }
  /** Advances by `dt` milliseconds. Returns true when the action has finished, now or earlier. */
  step(dt: number): boolean {
    if (this.isDone) return true;
    const { run } = this;
    this.elapsed += dt;
    if ((this.skip || this.update(this.elapsed, dt)) && run === this.run) this.end();
    return this.isDone;
  }
  /** Brings the action to its end at once. A step that finishes it calls this too; a finished action ignores it. */
  end() {
    if (this.isDone) return;
    const { run } = this;
    this.isDone = true;
    this.skip = false;
    this.onEnd();
    if (run === this.run) this.doneSignal?.emit();
  }

  /** Does the work of one step. Returns true when the action has finished. */
  protected abstract update(elapsed: number, dt: number): boolean;
  /** Applies the final state, before `done` is emitted. */
  protected onEnd() {}
}
