import { inject } from '#core/di/inject';
import { guardAsync } from '#core/tasks/tasks';
import { ITutorialController } from '#framework/services/tutorials/ITutorialController';
import { ProceedStepTaskQueue } from '../../common/tutorials/ProceedStepTaskQueue';
import { IMazeTutorialParams } from '../mazeClones';
import type { MazeRoomSceneUiControl } from './mazeRoomControls';

/** Explains the first visit: an introduction, then a hint before each of the first two doors. */
export class MazeWalkthrough {
  private readonly tutorials = inject(ITutorialController);
  private readonly names = inject(IMazeTutorialParams);
  private readonly steps = new ProceedStepTaskQueue();

  constructor(private readonly view: MazeRoomSceneUiControl) {}

  get isIntroductionDue() {
    return this.tutorials.isTutorialAvailable(this.names.walkthroughIntroduction);
  }

  endIntroductionAsync() {
    return this.countAsync(this.names.walkthroughIntroduction);
  }

  showHint() {
    const { walkthroughTutorialTypePart1, walkthroughTutorialTypePart2 } = this.names;
    if (this.tutorials.isTutorialAvailable(walkthroughTutorialTypePart1)) this.view.hint_Pick();
    else if (this.tutorials.isTutorialAvailable(walkthroughTutorialTypePart2)) this.view.hint_Search();
    else this.view.hint_Hide();
  }

  /** A door was opened, so the player has understood the hint. */
  async endHintAsync() {
    const { walkthroughTutorialTypePart1, walkthroughTutorialTypePart2 } = this.names;
    const shown = [walkthroughTutorialTypePart1, walkthroughTutorialTypePart2].find((name) =>
      this.tutorials.isTutorialAvailable(name),
    );
    if (shown) await this.countAsync(shown);
  }

  /** Asks for the next step too, because only its answer tells that the tutorial is over. */
  private async countAsync(name: string) {
    this.steps.addNewProceedStepTask(() =>
      guardAsync(this, 'The server could not count the step', async () => {
        await this.tutorials.proceedTutorialStepAsync(name);
        await this.tutorials.nextTutorialStepAsync(name);
      }),
    );
    await this.steps.executeProceedTasksList();
  }
}
