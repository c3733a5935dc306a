import { ViewController, type ViewSettings } from '#app/ui/controllers/ViewController';
import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import type { CancellationTokenSource } from '#core/tasks/CancellationToken';
import { COMPLETED_TASK } from '#core/tasks/tasks';
import { PalaceExceptionHandler } from '../data/PalaceExceptionHandler';
import { type PalaceLevelType, PalaceSectionState } from '../data/palaceTypes';

/** The base of what fills one level of the building. */
export abstract class PalaceLevelControllerBase<
  V extends SceneUiControlBase = SceneUiControlBase,
> extends ViewController<V> {
  constructor(
    settings: Pick<ViewSettings<V>, 'view'>,
    readonly sectionLevel: number,
    readonly levelType: PalaceLevelType,
  ) {
    super({ ...settings, errors: PalaceExceptionHandler });
  }

  get levelState(): PalaceSectionState {
    return PalaceSectionState.OPENED;
  }

  async unlockLevel() {}
  executeFocusedLevelDecorationAnimations() {}
  stopFocusedLevelDecorationAnimations() {}
}

/** One level that is being filled, or was. */
export class PalaceLevelLoadingTaskData {
  loadedLevelController: PalaceLevelControllerBase | undefined;
  /** Completes when the controller has started. */
  controllerStartTask: Promise<void> = COMPLETED_TASK;
  status: 'loading' | 'started' | 'failed' = 'loading';

  constructor(
    readonly level: number,
    /** Ends the loading. */
    readonly taskCts: CancellationTokenSource,
  ) {}
}
