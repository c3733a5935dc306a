import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { TutorialProceedResponse } from './TutorialProceedResponse';

/** The walkthroughs that the server still has for the player, each known by its name. */
export interface ITutorialController {
  /** The reading of the available tutorials, while one is under way. */
  readonly updateInProgressTask: Promise<void> | undefined;
  isTutorialAvailable(name: string): boolean;
  updateAvailableTutorialsAsync(): Promise<void>;
  /** The first step that the server has not counted; nothing when the tutorial is over. */
  nextTutorialStepAsync(name: string, token?: CancellationToken): Promise<TutorialProceedResponse | undefined>;
  /** Has the server count the current step; gives that step with its rewards. */
  proceedTutorialStepAsync(name: string, token?: CancellationToken): Promise<TutorialProceedResponse | undefined>;
}
export const ITutorialController = service<ITutorialController>('ITutorialController');
