import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';

/** Hands a machine's progress from its provider to its view. */
export interface IProgressController {
  /** Shows the progress at once. */
  updateProgress(): void;
  /** Resolves when the view has moved to the progress. */
  updateProgressAsync(token: CancellationToken): Promise<void>;
}
export const IProgressController = service<IProgressController>('IProgressController');
