import type { IStage } from '../IStage';
import { type StageType, StageTypeFilter } from './StageTypeFilter';

/** Work that belongs between two kinds of stage. Register it `as(TransitionBase)`; several run in that order. */
export abstract class TransitionBase<From = IStage, To = IStage> {
  abstract readonly stageFrom: StageTypeFilter;
  abstract readonly stageTo: StageTypeFilter;
  /** The screen takes no touches while a modal transition prepares. */
  readonly isModal: boolean = false;

  // The stage that is left is still current, and the other one is preloaded.
  onPrepareTransition(_from: From, _to: To) {}
  async onPrepareTransitionAsync(_from: From, _to: To) {}
  /** The stage that was entered is current and can show popups; the other one is disposed. */
  onTransition(_from: From, _to: To): void | Promise<void> {}

  stage(type: StageType) {
    return new StageTypeFilter().stage(type);
  }

  anywhere() {
    return new StageTypeFilter().anywhere();
  }
}
