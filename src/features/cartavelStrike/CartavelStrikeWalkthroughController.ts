import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import { ITutorialController } from '#framework/services/tutorials/ITutorialController';

export const strikeTutorial = 'CartavelStrike';
/** The steps in their order. The server counts them. */
export enum StrikeLesson {
  None,
  Map,
  Ship,
  SeveralBombs,
  MegaBomb,
}

/** Knows which hint the player of a first game sees. Each ends when he has done what it says. */
export class CartavelStrikeWalkthroughController {
  stepNumber = StrikeLesson.None;
  private readonly tutorials = inject(ITutorialController);

  get isWalkthroughAvailable() {
    return this.stepNumber !== StrikeLesson.None;
  }
  /** Several bombs at once come after the first single one. */
  get isMultiBombPanelDisabled() {
    return this.isWalkthroughAvailable && this.stepNumber < StrikeLesson.SeveralBombs;
  }
  async loadAsync(token?: CancellationToken) {
    const step = await guardAsync(this, 'Could not read the walkthrough', async () =>
      this.tutorials.isTutorialAvailable(strikeTutorial)
        ? this.tutorials.nextTutorialStepAsync(strikeTutorial, token)
        : undefined,
    );
    this.stepNumber = step?.stepNumber ?? StrikeLesson.None;
  }
  /** The player has done it. Resolves to true when that was the lesson. */
  async completeAsync(lesson: StrikeLesson) {
    if (lesson !== this.stepNumber) return false;
    this.stepNumber = lesson === StrikeLesson.MegaBomb ? StrikeLesson.None : lesson + 1;
    await guardAsync(this, 'The server could not count the step', async () => {
      await this.tutorials.proceedTutorialStepAsync(strikeTutorial);
      // Only this answer tells that the tutorial is over.
      await this.tutorials.nextTutorialStepAsync(strikeTutorial);
    });
    return true;
  }
}
export { CartavelStrikeWalkthroughController as ICartavelStrikeWalkthroughController };
