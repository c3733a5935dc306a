import { service } from '#core/di/service';
import { Checkpoint, ProgressiveState } from '../../core/answers/SpinResponse';
import type { ProgressState, ProgressUpdate } from '../../net/maas/progress';

/** From the index of a progression to the name that the server has for it. */
export interface IProgressionMappingConfig {
  readonly mapping: ReadonlyMap<number, string>;
}
export const IProgressionMappingConfig = service<IProgressionMappingConfig>('IProgressionMappingConfig');

/** Follows one named bar of a server-configured machine as a progressive state, which the kit's panels read. */
export class ProgressionStateBuilder {
  state: ProgressiveState;

  constructor(
    readonly id: number,
    readonly progressionName: string,
  ) {
    this.state = Object.assign(new ProgressiveState(), { id });
  }

  createState(states: ReadonlyMap<string, ProgressState>) {
    const told = states.get(this.progressionName);
    return told ? this.set(told.current, told.size, []) : this.state;
  }
  /** An answer that says nothing of the bar reaches no checkpoint. */
  updateState(updates: ReadonlyMap<string, ProgressUpdate>) {
    const told = updates.get(this.progressionName);
    return this.set(
      told?.total ?? this.state.currentProgress,
      this.state.progressiveSize,
      told?.checkPointsDelta ?? [],
    );
  }

  // Each answer keeps its own record, since components compare it with that of the answer before.
  private set(currentProgress: number, progressiveSize: number, reached: readonly number[]) {
    const checkpoints = reached.length
      ? reached.map((value) => Object.assign(new Checkpoint(), { value: String(value) }))
      : undefined;
    return (this.state = Object.assign(new ProgressiveState(), {
      id: this.id,
      currentProgress,
      progressiveSize,
      checkpoints,
    }));
  }
}
